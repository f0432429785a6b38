/*
 * Puts a device made of plain fields in place of the current one and answers requests from those
 * fields. Construction installs the pieces and destruction brings the former ones back, so nested
 * instances must end in reverse order. What a caller asks for leaves its trace in the fields,
 * where a test can read it.
 */
#include "Engine/Device/ScriptedDevice.h"
#include "Engine/Core/MainThread.h"

namespace Engine {

ScriptedDevice::ScriptedDevice()
    : m_Before(Device::Use(
          {&info, &screen, &network, &clipboard, &links, &keyboard, &permissions, &notifications})) {}

ScriptedDevice::~ScriptedDevice() {
    Device::Use(m_Before);
}

bool ScriptedDevice::Links::Open(const std::string& address) {
    openedAddresses.push_back(address);
    return true;
}

void ScriptedDevice::KeyboardSession::Close() {
    if (status == KeyboardStatus::Visible) status = KeyboardStatus::Done;
}

std::shared_ptr<IKeyboardSession> ScriptedDevice::Keyboard::Open(const KeyboardRequest& request) {
    if (!isSupported) return nullptr;
    session = std::make_shared<KeyboardSession>();
    session->request = request;
    session->text = request.text;
    return session;
}

ScreenArea ScriptedDevice::Keyboard::CoveredArea() const {
    if (!session || session->status != KeyboardStatus::Visible) return {};
    return {0, 0, static_cast<float>(Device::Screen().Width()), height};
}

void ScriptedDevice::Permissions::Request(
    const std::string& permission, std::function<void(bool granted)> answer) {
    // The grant counts at once, but the answer comes later through MainThread::Post, with the
    // agreement as it stood when the request was made.
    if (userAgrees) granted.insert(permission);
    if (answer) MainThread::Post([answer = std::move(answer), agrees = userAgrees] { answer(agrees); });
}

int ScriptedDevice::Notifications::Schedule(DeviceNotification notification) {
    notification.id = ++lastId;
    scheduled.push_back(std::move(notification));
    return lastId;
}

void ScriptedDevice::Notifications::Cancel(int id) {
    std::erase_if(scheduled, [id](const auto& each) { return each.id == id; });
}

}
