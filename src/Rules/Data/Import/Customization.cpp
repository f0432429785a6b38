/*
 * Describes what players can dress a game in, from avatars and outfits to vehicles, along with
 * player colours and names for computer players. CustomizationAsset describes the unlocking and
 * platform fields once, and the four kinds of customization name it as their base to take them
 * over. Outfits, pegs and vehicles also add their own portions to the asset's list, in
 * AppendAssetPortions. The written names are separate from the member pointers, so renaming a
 * member leaves the stored name as it is.
 */
#include "Rules/Data/Import/Customization.h"
#include "Rules/Data/Import/Columns.h"

namespace VRN2 {

void CustomizationAsset::Describe(Engine::TypeBuilder<CustomizationAsset>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNThemeableAsset>();
    type.WrittenField("UnlockedBy", &CustomizationAsset::UnlockedBy, Columns::Simple());
    type.WrittenField(
        "ExclusiveOnAppleArcade", &CustomizationAsset::ExclusiveOnAppleArcade, Columns::Simple());
    // An empty list means no restriction, so a row that leaves this out is offered on all
    // platforms as far as this field goes.
    type.WrittenField("ExclusiveOnPlatforms", &CustomizationAsset::ExclusiveOnPlatforms, Columns::Simple());
}

void Avatar::Describe(Engine::TypeBuilder<Avatar>& type) {
    type.Namespace("VRN2.Data.Import")
        .Base<CustomizationAsset>()
        .WrittenField("Description", &Avatar::Description, Columns::Simple());
}

void Outfit::Describe(Engine::TypeBuilder<Outfit>& type) {
    type.Namespace("VRN2.Data.Import").Base<CustomizationAsset>();
    type.WrittenField("Description", &Outfit::Description, Columns::Simple());
    type.WrittenField("Gender", &Outfit::Gender, Columns::Simple());
    type.WrittenField("Highlighted", &Outfit::Highlighted, Columns::Simple());
}

VRNAsset::Portions Outfit::AppendAssetPortions(Portions basePortions) const {
    // Both conditions are needed to tell wedding clothes from the rest. An outfit with a world
    // belongs to that world, and one with neither world nor gender, such as a graduation outfit,
    // gets no extra portion.
    if (WorldCode.empty() && Gender != EGender::None) basePortions.emplace_back("Wedding");
    return basePortions;
}

void Peg::Describe(Engine::TypeBuilder<Peg>& type) {
    type.Namespace("VRN2.Data.Import").Base<CustomizationAsset>();
    type.WrittenField("Description", &Peg::Description, Columns::Simple());
    type.WrittenField("Type", &Peg::Type, Columns::Simple());
    type.WrittenField("Gender", &Peg::Gender, Columns::Simple());
}

VRNAsset::Portions Peg::AppendAssetPortions(Portions basePortions) const {
    // Added for each type, None included, so a peg whose Type was left at its default carries that
    // name in its portions. Gender plays no part here.
    basePortions.push_back(Engine::EnumName(Type));
    return basePortions;
}

Peg::EType FamilyMemberToPegType(EFamilyMember familyMember) {
    switch (familyMember) {
    case EFamilyMember::Baby:
        return Peg::EType::Baby;
    case EFamilyMember::Pet:
        return Peg::EType::Pet;
    // Any other family member, including one added to the enumeration later, becomes a Body; the
    // result is never None.
    default:
        return Peg::EType::Body;
    }
}

void Vehicle::Describe(Engine::TypeBuilder<Vehicle>& type) {
    type.Namespace("VRN2.Data.Import").Base<CustomizationAsset>();
    // For vehicles the description identifies the row, whereas for avatars, outfits and pegs it is
    // an ordinary column.
    type.WrittenField("Description", &Vehicle::Description, Columns::Name());
    type.WrittenField("Pack", &Vehicle::Pack, Columns::Simple());
    type.WrittenField("Seats", &Vehicle::Seats, Columns::Simple());
    type.WrittenField("FrontWheels", &Vehicle::FrontWheels, Columns::Simple());
    type.WrittenField("RearWheels", &Vehicle::RearWheels, Columns::Simple());
    type.WrittenField("TintableObjects", &Vehicle::TintableObjects, Columns::Simple());
    type.WrittenField("CurveRotationSpeed", &Vehicle::CurveRotationSpeed, Columns::Simple());
    type.WrittenField("WheelRotationSpeed", &Vehicle::WheelRotationSpeed, Columns::Simple());
    type.WrittenField("BankMult", &Vehicle::BankMult, Columns::Simple());
    // Ranged fills the two ends of the array, and AroundZero asks that they differ and have zero
    // between them. Ends of -10 and 10 meet this; 5 and 10 do not, as zero lies outside, and
    // neither do two equal ends. A vehicle that is not tilting thus has its rest position within
    // the limits.
    type.WrittenField("BankClamp", &Vehicle::BankClamp, Columns::Ranged(), Columns::AroundZero());
    type.WrittenField("MomentumMult", &Vehicle::MomentumMult, Columns::Simple());
    type.WrittenField("MomentumClamp", &Vehicle::MomentumClamp, Columns::Ranged(), Columns::AroundZero());
    type.WrittenField("PegsMomentumMult", &Vehicle::PegsMomentumMult, Columns::Simple());
    type.WrittenField(
        "PegsMomentumClamp", &Vehicle::PegsMomentumClamp, Columns::Ranged(), Columns::AroundZero());
    type.WrittenField("AccTime", &Vehicle::AccTime, Columns::Simple());
    type.WrittenField("BrakeTime", &Vehicle::BrakeTime, Columns::Simple());
    type.WrittenField("MaxSpeed", &Vehicle::MaxSpeed, Columns::Simple());
    type.WrittenField("PegsIdleWhileDriving", &Vehicle::PegsIdleWhileDriving, Columns::Simple());
    type.WrittenField("BobbingIntensity", &Vehicle::BobbingIntensity, Columns::Simple());
    type.WrittenField("BobbingSpeed", &Vehicle::BobbingSpeed, Columns::Simple());
    type.WrittenField("BobbingRotationIntensity", &Vehicle::BobbingRotationIntensity, Columns::Simple());
    type.WrittenField("BobbingRotationSpeed", &Vehicle::BobbingRotationSpeed, Columns::Simple());
    type.WrittenField("SoundEffect", &Vehicle::SoundEffect, Columns::Simple());
    // A range without the AroundZero rule, unlike the clamps above: a pitch has no need to reach
    // down to zero or below.
    type.WrittenField("SoundPitch", &Vehicle::SoundPitch, Columns::Ranged());
    type.WrittenField("SoundPitchUpdateSpeed", &Vehicle::SoundPitchUpdateSpeed, Columns::Simple());
    type.WrittenField("SoundMinDistance", &Vehicle::SoundMinDistance, Columns::Simple());
    type.WrittenField("SoundMaxDistance", &Vehicle::SoundMaxDistance, Columns::Simple());
    type.WrittenField("PlaySoundWhileIdle", &Vehicle::PlaySoundWhileIdle, Columns::Simple());
    type.WrittenField("DisableWheelRoll", &Vehicle::DisableWheelRoll, Columns::Simple());
}

VRNAsset::Portions Vehicle::AppendAssetPortions(Portions basePortions) const {
    // The number of seats is not part of this, so the vehicles of one pack all add the same
    // portion here and must be told apart by other means.
    basePortions.push_back(Pack);
    return basePortions;
}

void Colour::Describe(Engine::TypeBuilder<Colour>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNAsset>();
    type.WrittenField("Normal", &Colour::Normal, Columns::Color());
    type.WrittenField("Highlight", &Colour::Highlight, Columns::Color());
    type.WrittenField("VehicleColour", &Colour::VehicleColour, Columns::Color());
    type.WrittenField("VehicleSpecular", &Colour::VehicleSpecular, Columns::Color());
    // A plain number among colours, hence the simple rule and not the colour one.
    type.WrittenField("VehicleShininess", &Colour::VehicleShininess, Columns::Simple());
}

void PlayerName::Describe(Engine::TypeBuilder<PlayerName>& type) {
    // Derives from Metadata directly, so a name has none of the unlocking or platform fields of
    // the customizations above.
    type.Namespace("VRN2.Data.Import")
        .Base<Metadata>()
        .WrittenField("Name", &PlayerName::Name, Columns::Name());
}

}
