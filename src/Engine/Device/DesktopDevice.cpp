/*
 * Answers questions about the device for a Linux desktop, from SDL, system calls and files under
 * /sys, behind the interfaces of Device.h. The functions at the end hand out one lasting object
 * per interface, made at its first use. The clipboard and the notifications keep state of their
 * own; the notifications live in memory only and fall due through delayed posts to the main
 * thread. Screen density and the system clipboard need SDL's video part, so both have an answer
 * for when it isn't started.
 */
#include "Engine/Device/DesktopDevice.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/MainThread.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Folders.h"
#include "Engine/Device/Options.h"
#include "Engine/Net/Services.h"
#include "Engine/Render/Display.h"
#include <SDL.h>
#include <algorithm>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>
#include <thread>
#include <unistd.h>

namespace Engine::Device::Desktop {

namespace {

class ComputerInfo final : public IDeviceInfo {
public:
    DevicePlatform Platform() const override { return DevicePlatform::Linux; }
    DeviceType Type() const override { return DeviceType::Desktop; }

    std::string Model() const override {
        // A machine without this file, such as some virtual ones, ends up with an empty text here
        // and is called "Computer".
        const std::string model = Text::Trim(ReadFile("/sys/class/dmi/id/product_name").value_or(""));
        return model.empty() ? "Computer" : model;
    }

    std::string Name() const override {
        char name[256] = {};
        // One byte less than the zeroed array: a name that has to be cut may come without its
        // closing null, and the untouched last byte then supplies it.
        gethostname(name, sizeof name - 1);
        return name;
    }

    std::string OperatingSystem() const override {
        utsname system{};
        uname(&system);
        return std::string(system.sysname) + " " + system.release + " " + system.machine;
    }

    std::string Language() const override {
        std::string language = "en";
        if (SDL_Locale* const locales = SDL_GetPreferredLocales()) {
            // SDL ends its list with an entry whose language is null, so this check also covers an
            // empty list, which leaves "en". With "en" and "GB" the result is "en-GB"; without a
            // country it stays "en".
            if (locales->language) language = locales->language;
            if (locales->language && locales->country) language += std::string("-") + locales->country;
            SDL_free(locales);
        }
        return language;
    }

    BatteryStatus Battery() const override {
        switch (SDL_GetPowerInfo(nullptr, nullptr)) {
        case SDL_POWERSTATE_ON_BATTERY:
            return BatteryStatus::Discharging;
        // SDL reports this for a computer on mains power that has no battery at all.
        case SDL_POWERSTATE_NO_BATTERY:
            return BatteryStatus::NotCharging;
        case SDL_POWERSTATE_CHARGING:
            return BatteryStatus::Charging;
        case SDL_POWERSTATE_CHARGED:
            return BatteryStatus::Full;
        default:
            return BatteryStatus::Unknown;
        }
    }

    float BatteryLevel() const override {
        int percent = -1;
        SDL_GetPowerInfo(nullptr, &percent);
        // SDL leaves a negative number where it can't tell the charge. 57 percent becomes 0.57.
        return percent < 0 ? -1.0f : static_cast<float>(percent) / 100.0f;
    }

    int MemoryMegabytes() const override { return SDL_GetSystemRAM(); }
    int Processors() const override { return static_cast<int>(std::thread::hardware_concurrency()); }
};

class Window final : public IScreen {
public:
    int Width() const override { return Display::Size().x; }
    int Height() const override { return Display::Size().y; }
    float DotsPerInch() const override {
        float dots = 0;
        // The diagonal density of the first display. The check for the video part comes first
        // because SDL has no displays before that.
        return SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0 ? dots
                                                                                                 : 0.0f;
    }
    ScreenArea SafeArea() const override {
        return {0, 0, static_cast<float>(Width()), static_cast<float>(Height())};
    }
    ScreenOrientation Orientation() const override {
        // A square window counts as landscape.
        return Width() >= Height() ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait;
    }
};

class NetworkInterfaces final : public INetworkState {
public:
    Reachability Reach() const override {
        if (!Services::Address().empty())
            return Reachability::LocalNetwork; // on this machine, with or without a network
        ifaddrs* all = nullptr;
        // A list that can't be read counts as a connection; None is answered only after a whole
        // list without a match.
        if (getifaddrs(&all) != 0) return Reachability::LocalNetwork;
        const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(all, &freeifaddrs);
        for (const ifaddrs* each = all; each; each = each->ifa_next) {
            const bool isUp = (each->ifa_flags & IFF_UP) && (each->ifa_flags & IFF_RUNNING) &&
                !(each->ifa_flags & IFF_LOOPBACK);
            // An interface may be listed without an address, hence the null check. Linux also
            // lists interfaces by their hardware address, so being up isn't enough: a wireless
            // card that runs but has no IP address yet doesn't count.
            const int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
            if (isUp && (family == AF_INET || family == AF_INET6)) return Reachability::LocalNetwork;
        }
        return Reachability::None;
    }
};

class SystemClipboard final : public IClipboard {
public:
    std::string Text() const override {
        if (!SDL_WasInit(SDL_INIT_VIDEO)) return m_Text;
        const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
        return text ? text.get() : "";
    }
    void SetText(const std::string& text) override {
        // Kept in either case, so that Text has an answer whenever the video part isn't running.
        m_Text = text;
        if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
    }

private:
    std::string m_Text; ///< stands in where there is no window
};

class Browser final : public ILinks {
public:
    bool Open(const std::string& address) override {
        const std::string lower = Text::ToLower(address);
        const bool isAllowed =
            lower.starts_with("https://") || lower.starts_with("http://") || lower.starts_with("mailto:");
        if (!isAllowed) {
            LogWarning("Only web pages and mail addresses can be opened");
            return false;
        }
        return SDL_OpenURL(address.c_str()) == 0;
    }
    std::string LaunchAddress() const override { return Options::Find("open").value_or(""); }
};

class RealKeys final : public IScreenKeyboard {
public:
    bool IsSupported() const override { return false; }
    std::shared_ptr<IKeyboardSession> Open(const KeyboardRequest&) override { return nullptr; }
    ScreenArea CoveredArea() const override { return {}; }
};

/// A desktop lets its programs do all of this without asking.
class AllAllowed final : public IPermissions {
public:
    bool Has(const std::string&) const override { return true; }
    void Request(const std::string&, std::function<void(bool granted)> answer) override {
        // Goes through the main thread's queue instead of being called here, in keeping with the
        // interface, which promises the answer for later.
        if (answer) MainThread::Post([answer = std::move(answer)] { answer(true); });
    }
    void OpenSettings() override {}
};

/// Notes fall due while the program runs; with its end they are gone.
class RunningNotifications final : public INotifications {
public:
    int Schedule(DeviceNotification notification) override {
        // Ids count up from 1 and replace whatever id the caller filled in. As none is given
        // twice, the delayed post of a cancelled note can't show a later one.
        const int id = notification.id = ++m_LastId;
        const std::chrono::duration<float> wait = notification.due - Time::UtcNow();
        m_Scheduled.push_back(std::move(notification));
        // The wait is in seconds: a note due in a minute and a half waits 90, one that was due 5
        // seconds ago gives -5 and is raised to 0. The post carries only the id, so cancelling
        // just removes the entry and Show then finds nothing. Holding this is possible because
        // Only never deletes the object.
        MainThread::PostAfter(std::max(0.0f, wait.count()), [this, id] { Show(id); });
        return id;
    }
    void Cancel(int id) override {
        std::erase_if(m_Scheduled, [id](const auto& each) { return each.id == id; });
    }
    void CancelAll() override { m_Scheduled.clear(); }
    std::vector<DeviceNotification> Scheduled() const override { return m_Scheduled; }
    std::optional<DeviceNotification> LastOpened() const override { return std::nullopt; }

private:
    void Show(int id) {
        const auto found = std::find_if(
            m_Scheduled.begin(), m_Scheduled.end(), [id](const auto& each) { return each.id == id; });
        if (found == m_Scheduled.end()) return; // cancelled meanwhile
        // Moved out and erased before anyone is told, since a listener may schedule or cancel
        // notes, which changes the vector and would leave found pointing nowhere.
        const DeviceNotification notification = std::move(*found);
        m_Scheduled.erase(found);
        received.Raise(notification);
    }

    std::vector<DeviceNotification> m_Scheduled;
    int m_LastId = 0;
};

template <class T>
T& Only() {
    // Each T has its own pointer, set once at the first call, even if several threads make that
    // call together.
    static T* const only = new T; // answers until the very end of the program
    return *only;
}

}

IDeviceInfo& Info() {
    return Only<ComputerInfo>();
}
IScreen& Screen() {
    return Only<Window>();
}
INetworkState& Network() {
    return Only<NetworkInterfaces>();
}
IClipboard& Clipboard() {
    return Only<SystemClipboard>();
}
ILinks& Links() {
    return Only<Browser>();
}
IScreenKeyboard& Keyboard() {
    return Only<RealKeys>();
}
IPermissions& Permissions() {
    return Only<AllAllowed>();
}
INotifications& Notifications() {
    return Only<RunningNotifications>();
}

}
