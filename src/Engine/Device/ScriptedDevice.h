/*
 * Keeps each part of a device as a public struct whose fields are the answers it gives and, for
 * requests, the record of what was asked. The constructor hands the addresses of these members to
 * Device::Use, and the getters read the fields at each call, so a test can change the device while
 * the program runs. The object has to stay where it is and outlive every use of Device that
 * reaches it.
 */
#pragma once
#include "Engine/Device/Device.h"
#include <set>

namespace Engine {

/// A device that answers what a test or a developer wrote into it, and notes what it was asked for. It stands
/// in for the real one as long as it lives.
class ScriptedDevice {
public:
    ScriptedDevice();
    ~ScriptedDevice();
    // Device keeps pointers to this object's own members, and a copy's destructor would put the
    // former pieces back a second time.
    ScriptedDevice(const ScriptedDevice&) = delete;

    struct Info : IDeviceInfo {
        DevicePlatform platform = DevicePlatform::Android;
        DeviceType type = DeviceType::Handheld;
        std::string model = "Test phone", name = "My phone", operatingSystem = "Android OS 14 / API-34",
                    language = "en-GB";
        BatteryStatus battery = BatteryStatus::Discharging;
        float batteryLevel = 0.5f;
        int memoryMegabytes = 4096, processors = 8;

        DevicePlatform Platform() const override { return platform; }
        DeviceType Type() const override { return type; }
        std::string Model() const override { return model; }
        std::string Name() const override { return name; }
        std::string OperatingSystem() const override { return operatingSystem; }
        std::string Language() const override { return language; }
        BatteryStatus Battery() const override { return battery; }
        float BatteryLevel() const override { return batteryLevel; }
        int MemoryMegabytes() const override { return memoryMegabytes; }
        int Processors() const override { return processors; }
    } info;

    struct Screen : IScreen {
        int width = 1920, height = 1080;
        float dotsPerInch = 400;
        std::optional<ScreenArea> safeArea; ///< none: the whole screen
        ScreenOrientation orientation = ScreenOrientation::LandscapeLeft;

        int Width() const override { return width; }
        int Height() const override { return height; }
        float DotsPerInch() const override { return dotsPerInch; }
        ScreenArea SafeArea() const override {
            // Worked out at each call, so it follows the fields: with width set to 1280 it answers
            // {0, 0, 1280, 1080}.
            return safeArea.value_or(ScreenArea{0, 0, static_cast<float>(width), static_cast<float>(height)});
        }
        ScreenOrientation Orientation() const override { return orientation; }
    } screen;

    struct Network : INetworkState {
        Reachability reach = Reachability::LocalNetwork;
        Reachability Reach() const override { return reach; }
    } network;

    struct Clipboard : IClipboard {
        std::string text;
        std::string Text() const override { return text; }
        void SetText(const std::string& newText) override { text = newText; }
    } clipboard;

    struct Links : ILinks {
        std::vector<std::string> openedAddresses; ///< what the program wanted opened
        std::string launchAddress;
        bool Open(const std::string& address) override;
        std::string LaunchAddress() const override { return launchAddress; }
    } links;

    /// The user types by writing into the session.
    struct KeyboardSession : IKeyboardSession {
        KeyboardRequest request;
        KeyboardStatus status = KeyboardStatus::Visible;
        std::string text;
        KeyboardStatus Status() const override { return status; }
        std::string Text() const override { return text; }
        void SetText(const std::string& newText) override { text = newText; }
        // Only a visible session becomes Done; another status that a test has set stays as it is.
        void Close() override;
    };
    struct Keyboard : IScreenKeyboard {
        // When false, Open returns null and leaves the latest session untouched.
        bool isSupported = true;
        float height = 500;                       ///< while it is open
        // Shared with the caller of Open, so what a test writes here is what the caller reads. A
        // further Open replaces it here, while the older session lives on with whoever still holds
        // it.
        std::shared_ptr<KeyboardSession> session; ///< the latest
        bool IsSupported() const override { return isSupported; }
        std::shared_ptr<IKeyboardSession> Open(const KeyboardRequest& request) override;
        // Empty unless the latest session is visible. Otherwise it is a strip as wide as the
        // screen that Device answers at that moment, {0, 0, 1920, 500} with the defaults.
        ScreenArea CoveredArea() const override;
    } keyboard;

    struct Permissions : IPermissions {
        std::set<std::string> granted;
        bool userAgrees = true;
        int settingsOpened = 0;
        bool Has(const std::string& permission) const override { return granted.contains(permission); }
        void Request(const std::string& permission, std::function<void(bool granted)> answer) override;
        void OpenSettings() override { settingsOpened++; }
    } permissions;

    struct Notifications : INotifications {
        std::vector<DeviceNotification> scheduled;
        std::optional<DeviceNotification> lastOpened;
        // Raised before it is handed out, so the first id is 1. CancelAll leaves it alone, which
        // keeps a later notification from getting the id of a cancelled one.
        int lastId = 0;
        int Schedule(DeviceNotification notification) override;
        void Cancel(int id) override;
        void CancelAll() override { scheduled.clear(); }
        std::vector<DeviceNotification> Scheduled() const override { return scheduled; }
        std::optional<DeviceNotification> LastOpened() const override { return lastOpened; }
    } notifications;

private:
    // Declared after the pieces because its initializer installs them: members are built in the
    // order of declaration, so they are complete by then.
    Device::Pieces m_Before;
};

}
