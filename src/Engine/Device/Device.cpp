/*
 * Decides for each part of the device who answers: a replacement given to Use, or else the
 * desktop's object. The choice is made anew at each call, so a reference fetched earlier stays
 * with whoever answered then. Replacements are held as bare pointers and never deleted here; they
 * must outlive their time in use.
 */
#include "Engine/Device/Device.h"
#include "Engine/Device/DesktopDevice.h"
#include <utility>

namespace Engine::Device {

namespace {

Pieces& Current() {
    static Pieces pieces;
    return pieces;
}

}

IDeviceInfo& Info() {
    return Current().info ? *Current().info : Desktop::Info();
}
IScreen& Screen() {
    return Current().screen ? *Current().screen : Desktop::Screen();
}
INetworkState& Network() {
    return Current().network ? *Current().network : Desktop::Network();
}
IClipboard& Clipboard() {
    return Current().clipboard ? *Current().clipboard : Desktop::Clipboard();
}
ILinks& Links() {
    return Current().links ? *Current().links : Desktop::Links();
}
IScreenKeyboard& Keyboard() {
    return Current().keyboard ? *Current().keyboard : Desktop::Keyboard();
}
IPermissions& Permissions() {
    return Current().permissions ? *Current().permissions : Desktop::Permissions();
}
INotifications& Notifications() {
    return Current().notifications ? *Current().notifications : Desktop::Notifications();
}

Pieces Use(const Pieces& pieces) {
    // Handing the returned set back to Use restores the earlier state.
    return std::exchange(Current(), pieces);
}

}
