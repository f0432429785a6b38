#pragma once
#include "Engine/Core/Math.h"
#include "Rules/Data/Import/VRNAsset.h"
#include "Rules/Data/PlayerTypes.h"
#include <array>

namespace VRN2 {

/// Something that players dress a game in.
class CustomizationAsset : public VRNThemeableAsset {
public:
    EAccomplishmentType UnlockedBy = EAccomplishmentType::None;
    bool ExclusiveOnAppleArcade = false;
    std::vector<std::string> ExclusiveOnPlatforms; ///< where not empty, the only platforms that offer it

    static void Describe(Engine::TypeBuilder<CustomizationAsset>& type);

    virtual bool Is2D() const { return false; }                     ///< shown as a picture, not as a model
    virtual bool IsCustomizationSelectable() const { return true; } ///< listed in the menus
};

class Avatar : public CustomizationAsset {
public:
    std::string Description;

    static void Describe(Engine::TypeBuilder<Avatar>& type);
    bool Is2D() const override { return true; }
};

/// Clothes. Those without a world are for weddings, one a gender; one named after an education level is for
/// its graduation.
class Outfit : public CustomizationAsset {
public:
    std::string Description;
    EGender Gender = EGender::None;
    bool Highlighted = false; ///< advertised once when it becomes available

    static void Describe(Engine::TypeBuilder<Outfit>& type);
    bool IsCustomizationSelectable() const override { return !WorldCode.empty(); }

protected:
    Portions AppendAssetPortions(Portions basePortions) const override;
};

/// A little figure in a vehicle.
class Peg : public CustomizationAsset {
public:
    enum class EType : std::int32_t { Baby, Body, Pet, None };

    std::string Description;
    EType Type = EType::None;
    EGender Gender = EGender::None;

    static void Describe(Engine::TypeBuilder<Peg>& type);
    bool IsCustomizationSelectable() const override { return Type == EType::Body; }

protected:
    Portions AppendAssetPortions(Portions basePortions) const override;
};

/// Baby and pet have pegs of their own; anybody else has a body.
Peg::EType FamilyMemberToPegType(EFamilyMember familyMember);

/// A vehicle, with how it drives, tilts and sounds. Vehicles of one pack differ by their number of seats.
class Vehicle : public CustomizationAsset {
public:
    using Ends = std::array<float, 2>; ///< lowest and highest value

    std::string Description;
    std::string Pack;
    std::int32_t Seats = 0;
    std::vector<std::string> FrontWheels; ///< names of the model's parts, like the next two
    std::vector<std::string> RearWheels;
    std::vector<std::string> TintableObjects; ///< painted in the player's colour
    float CurveRotationSpeed = 0;
    float WheelRotationSpeed = 0;
    float BankMult = 0;
    Ends BankClamp{};
    float MomentumMult = 0;
    Ends MomentumClamp{};
    float PegsMomentumMult = 0;
    Ends PegsMomentumClamp{};
    float AccTime = 0;
    float BrakeTime = 0;
    float MaxSpeed = 0;
    bool PegsIdleWhileDriving = false;
    float BobbingIntensity = 0;
    float BobbingSpeed = 0;
    float BobbingRotationIntensity = 0;
    float BobbingRotationSpeed = 0;
    std::string SoundEffect;
    Ends SoundPitch{};
    float SoundPitchUpdateSpeed = 0;
    float SoundMinDistance = 0;
    float SoundMaxDistance = 0;
    bool PlaySoundWhileIdle = false;
    bool DisableWheelRoll = false;

    static void Describe(Engine::TypeBuilder<Vehicle>& type);
    bool IsCustomizationSelectable() const override { return Seats == 2; }

protected:
    Portions AppendAssetPortions(Portions basePortions) const override;
};

/// A player's colour on screens and on the vehicle.
class Colour : public VRNAsset {
public:
    Engine::Color Normal;
    Engine::Color Highlight;
    Engine::Color VehicleColour;
    Engine::Color VehicleSpecular;
    float VehicleShininess = 0;

    static void Describe(Engine::TypeBuilder<Colour>& type);
};

/// A name for computer players.
class PlayerName : public TVK::Metadata {
public:
    std::string Name;

    static void Describe(Engine::TypeBuilder<PlayerName>& type);
};

}
