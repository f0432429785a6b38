#pragma once
#include "Engine/Device/Device.h"

/// The answers of a computer with a desktop.
namespace Engine::Device::Desktop {

IDeviceInfo& Info();
IScreen& Screen();
INetworkState& Network();
IClipboard& Clipboard();
ILinks& Links();
IScreenKeyboard& Keyboard();
IPermissions& Permissions();
INotifications& Notifications();

}
