/*
 * Keeps one state for the program and passes each change on to the handlers in the order they were
 * given. Status and data are stored before the handlers are told, so one that reads them back gets
 * the new value. Connect data and group are passed on without being stored.
 */
#include "TVK/RichPresence/RichPresence.h"

namespace TVK {

namespace {

struct State {
    std::vector<std::shared_ptr<RichPresence>> handlers;
    std::optional<RichPresenceStatus> currentStatus;
    Engine::OrderedMap<std::string, std::string> data;
};

State& The() {
    // Made on first use, so it exists whichever call comes first.
    static State state;
    return state;
}

}

void RichPresence::Init(std::vector<std::shared_ptr<RichPresence>> richPresenceHandlers) {
    The().handlers = std::move(richPresenceHandlers);
    for (const auto& handler : The().handlers)
        handler->Begin();
    // Clearing comes after every Begin, so the new handlers can be told to show nothing; status
    // and data set before Init are lost.
    Clear();
}

void RichPresence::Clear() {
    The().data.clear();
    The().currentStatus.reset();
    for (const auto& handler : The().handlers)
        handler->ShowNothing();
}

void RichPresence::SetStatus(const RichPresenceStatus& status) {
    The().currentStatus = status;
    for (const auto& handler : The().handlers)
        handler->ShowStatus(status);
}

void RichPresence::SetData(const std::string& key, const std::string& value) {
    The().data[key] = value;
    for (const auto& handler : The().handlers)
        handler->ShowData(key, value);
}

void RichPresence::SetConnectData(const std::string& data) {
    for (const auto& handler : The().handlers)
        handler->ShowConnectData(data);
}

void RichPresence::SetGroup(const std::string& group, int groupSize) {
    for (const auto& handler : The().handlers)
        handler->ShowGroup(group, groupSize);
}

const std::optional<RichPresenceStatus>& RichPresence::GetCurrentStatus() {
    return The().currentStatus;
}

std::string RichPresence::GetData(const std::string& key) {
    const auto found = The().data.find(key);
    // A missing key gives a placeholder text and adds no entry.
    return found != The().data.end() ? found->second : "<unknown>";
}

}
