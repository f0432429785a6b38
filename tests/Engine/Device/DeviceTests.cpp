/*
 * Checks what the program learns from the device it runs on. The first two tests ask the real
 * desktop device and let notifications fall due by running frames; the last puts a scripted device
 * in its place for one scope. Clock and device are shared by the whole program, so each test has
 * to leave them as it found them.
 */
#include "Engine/Device/Device.h"
#include "Engine/Device/ScriptedDevice.h"
#include "Engine/Scene/Frame.h"
#include <gtest/gtest.h>

using namespace Engine;

TEST(Device, ADesktopAnswers) {
    EXPECT_EQ(Device::Info().Type(), DeviceType::Desktop);
    EXPECT_FALSE(Device::Info().Model().empty());
    EXPECT_FALSE(Device::Info().OperatingSystem().empty());
    EXPECT_GT(Device::Info().MemoryMegabytes(), 0);
    EXPECT_EQ(Device::Screen().SafeArea().width, static_cast<float>(Device::Screen().Width()));
    // There is no on-screen keyboard to open here, so no session comes back.
    EXPECT_EQ(Device::Keyboard().Open({}), nullptr);
    Device::Clipboard().SetText("copied");
    EXPECT_EQ(Device::Clipboard().Text(), "copied");
    // A local file, nothing at all, something that reads like an option and a script: none of them
    // is opened.
    for (const char* address : {"file:///etc/passwd", "", "-h", "javascript:alert(1)"})
        EXPECT_FALSE(Device::Links().Open(address)) << address;
}

TEST(Device, NotificationsFallDueWhileTheProgramRuns) {
    // One frame is one second, so a notification due in 3 seconds shows within the first five
    // frames and one due in 10 within the twelve.
    Time::SetFixedFrameTime(1);
    std::vector<std::string> shown;
    // Kept under a name because the same handler has to be removed at the end.
    const Handler<const DeviceNotification&> note(
        [&shown](const DeviceNotification& each) { shown.push_back(each.title); });
    Device::Notifications().received.Add(note);
    const auto schedule = [](const char* title, int seconds) {
        DeviceNotification notification;
        notification.title = title;
        notification.due = Time::UtcNow() + std::chrono::seconds(seconds);
        return Device::Notifications().Schedule(notification);
    };
    schedule("late", 10);
    schedule("soon", 3);
    Device::Notifications().Cancel(schedule("never", 5));
    for (int i = 0; i < 5; i++)
        Frame::Run();
    EXPECT_EQ(shown, std::vector<std::string>{"soon"});
    for (int i = 0; i < 7; i++)
        Frame::Run();
    EXPECT_EQ(shown, (std::vector<std::string>{"soon", "late"}));
    EXPECT_TRUE(Device::Notifications().Scheduled().empty());
    // The notifications outlive this test but the list does not, so a handler left behind would
    // write into a list that is gone.
    Device::Notifications().received.Remove(note);
    Time::SetFixedFrameTime(0);
    Frame::Reset();
}

TEST(Device, AScriptedOneStandsInForAWhile) {
    {
        ScriptedDevice device;
        device.network.reach = Reachability::None;
        EXPECT_EQ(Device::Network().Reach(), Reachability::None);
        EXPECT_EQ(Device::Info().Platform(), DevicePlatform::Android);

        KeyboardRequest request;
        request.text = "Ann";
        const auto session = Device::Keyboard().Open(request);
        EXPECT_EQ(session->Text(), "Ann");
        EXPECT_GT(Device::Keyboard().CoveredArea().height, 0);
        // The script and the caller look at the same session: what is typed here shows through the
        // one opened above.
        device.keyboard.session->text = "Anna";
        device.keyboard.session->status = KeyboardStatus::Done;
        EXPECT_EQ(session->Text(), "Anna");
        EXPECT_EQ(Device::Keyboard().CoveredArea(), ScreenArea());
    }
    // The real device answers again once the scripted one is destroyed. This line expects the test
    // to run on Linux.
    EXPECT_EQ(Device::Info().Platform(), DevicePlatform::Linux);
}
