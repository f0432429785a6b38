#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Core/Signal.h"
#include "Engine/Core/Time.h"
#include <optional>
#include <string>
#include <vector>

namespace Engine {

enum class DevicePlatform {
    Linux,
    Windows,
    MacOS,
    Android,
    IOS,
    Switch,
    PS4,
    PS5,
    XboxSeries,
    XboxOne,
    WebGL
};
enum class DeviceType { Unknown, Handheld, Console, Desktop };
enum class BatteryStatus { Unknown, Charging, Discharging, NotCharging, Full };

/// What the device is.
class IDeviceInfo {
public:
    virtual ~IDeviceInfo() = default;
    virtual DevicePlatform Platform() const = 0;
    virtual DeviceType Type() const = 0;
    virtual std::string Model() const = 0;
    virtual std::string Name() const = 0;            ///< what its owner calls it
    virtual std::string OperatingSystem() const = 0; ///< with its version, for people
    virtual std::string Language() const = 0;        ///< of its user: "en-GB"
    virtual BatteryStatus Battery() const = 0;
    virtual float BatteryLevel() const = 0; ///< 0 to 1; -1 where it isn't known
    virtual int MemoryMegabytes() const = 0;
    virtual int Processors() const = 0;
};

/// A part of the screen in pixels, counted from the lower left corner.
struct ScreenArea {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const ScreenArea&) const = default;
};

enum class ScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

class IScreen {
public:
    virtual ~IScreen() = default;
    virtual int Width() const = 0;
    virtual int Height() const = 0;
    virtual float DotsPerInch() const = 0; ///< 0 where it isn't known
    /// What no notch, rounded corner or system bar covers.
    virtual ScreenArea SafeArea() const = 0;
    virtual ScreenOrientation Orientation() const = 0;
};

enum class Reachability { None, CarrierNetwork, LocalNetwork };

class INetworkState {
public:
    virtual ~INetworkState() = default;
    /// Whether there is any way out of the device; says nothing of the server at its end.
    virtual Reachability Reach() const = 0;
};

class IClipboard {
public:
    virtual ~IClipboard() = default;
    virtual std::string Text() const = 0;
    virtual void SetText(const std::string& text) = 0;
};

/// Addresses that leave the program, and those that lead into it.
class ILinks {
public:
    virtual ~ILinks() = default;
    /// Has the system open a web page or mail address. Other kinds of addresses are refused.
    virtual bool Open(const std::string& address) = 0;
    /// The address that started the program; empty where none did.
    virtual std::string LaunchAddress() const = 0;
    /// An address that was opened while the program ran.
    Signal<const std::string&> opened;
};

enum class KeyboardType { Default, Ascii, Numbers, Url, NumberPad, PhonePad, NamePhonePad, Email };
enum class KeyboardStatus { Visible, Done, Cancelled, LostFocus };

struct KeyboardRequest {
    std::string text;
    KeyboardType type = KeyboardType::Default;
    bool autocorrection = false;
    bool multiline = false;
    bool secure = false;
    std::string placeholder;
    int characterLimit = 0; ///< 0 for none
};

/// One use of the on-screen keyboard, from opening it to done or cancelled.
class IKeyboardSession {
public:
    virtual ~IKeyboardSession() = default;
    virtual KeyboardStatus Status() const = 0;
    virtual std::string Text() const = 0;
    virtual void SetText(const std::string& text) = 0;
    virtual void Close() = 0;
};

/// The keyboard that the device draws on its screen.
class IScreenKeyboard {
public:
    virtual ~IScreenKeyboard() = default;
    virtual bool IsSupported() const = 0;
    /// None where the device has real keys.
    virtual std::shared_ptr<IKeyboardSession> Open(const KeyboardRequest& request) = 0;
    virtual ScreenArea CoveredArea() const = 0;
};

/// What the user must allow first, by the system's own names, such as
/// "android.permission.POST_NOTIFICATIONS".
class IPermissions {
public:
    virtual ~IPermissions() = default;
    virtual bool Has(const std::string& permission) const = 0;
    /// Asks the user; the answer comes later.
    virtual void Request(const std::string& permission, std::function<void(bool granted)> answer) = 0;
    /// The program's page in the system's settings.
    virtual void OpenSettings() = 0;
};

struct DeviceNotification {
    int id = 0; ///< given when it is scheduled
    std::string title;
    std::string text;
    std::string data; ///< comes back when the user opens it
    std::string smallIcon;
    std::string largeIcon;
    std::string channel;
    DateTime due; ///< UTC
};

/// Notes that the device shows at a given time, also while the program doesn't run.
class INotifications {
public:
    virtual ~INotifications() = default;
    /// Answers the id under which it can be cancelled.
    virtual int Schedule(DeviceNotification notification) = 0;
    virtual void Cancel(int id) = 0;
    virtual void CancelAll() = 0;
    virtual std::vector<DeviceNotification> Scheduled() const = 0;
    /// The one that the user opened the program with.
    virtual std::optional<DeviceNotification> LastOpened() const = 0;
    /// One fell due while the program runs.
    Signal<const DeviceNotification&> received;
};

/// The device that the program runs on, piece by piece. A test puts a ScriptedDevice in its place.
namespace Device {

IDeviceInfo& Info();
IScreen& Screen();
INetworkState& Network();
IClipboard& Clipboard();
ILinks& Links();
IScreenKeyboard& Keyboard();
IPermissions& Permissions();
INotifications& Notifications();

/// The answers of one device. A piece that is none keeps the desktop's answer.
struct Pieces {
    IDeviceInfo* info = nullptr;
    IScreen* screen = nullptr;
    INetworkState* network = nullptr;
    IClipboard* clipboard = nullptr;
    ILinks* links = nullptr;
    IScreenKeyboard* keyboard = nullptr;
    IPermissions* permissions = nullptr;
    INotifications* notifications = nullptr;
};

/// Puts these in the place of the desktop's; answers what was there before.
Pieces Use(const Pieces& pieces);

}

}
