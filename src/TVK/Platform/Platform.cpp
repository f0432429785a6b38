/*
 * Keeps the one current platform, which Start sets, Get reads and Reset drops, and supplies
 * fallback bodies for virtual methods. The fallbacks that take a callback, the two routines aside,
 * call it before they return, so a caller must be ready for the answer inside its own call.
 */
#include "TVK/Platform/Platform.h"
#include "Engine/Device/Device.h"

namespace TVK {

namespace {

std::unique_ptr<Platform>& Current() {
    // The holder is never deleted, so destructors of static objects can still call Get while the
    // program exits. The platform in it goes only through Reset or another Start.
    static auto* const platform = new std::unique_ptr<Platform>; // asked until the very end
    return *platform;
}

}

void Platform::Start(std::unique_ptr<Platform> platform, Engine::Object* parent) {
    Platform& current = *platform;
    // The platform becomes current before it is started, so that code run by InitializeSystems and
    // Init already reaches it through Get. The reference is taken first because this move empties
    // the parameter.
    Current() = std::move(platform);
    current.InitializeSystems(parent);
    current.Init();
}

Platform* Platform::Get() {
    return Current().get();
}
void Platform::Reset() {
    Current().reset();
}

void Platform::GetPlatformFriends(std::function<void(Friends)> onSuccess, Call) {
    Friends friends;
    for (const std::string& id : GetFriendIds())
        friends.push_back(GetFriend(id));
    if (onSuccess) onSuccess(std::move(friends));
}

void Platform::DisplayPlatformUserProfile(const UserPlatformIdentifier&, Answer onResult) {
    onResult(false);
}

void Platform::CheckUsersForBlock(const Identifiers&, std::function<void(Identifiers)> blockedUsers) {
    blockedUsers({});
}
void Platform::CheckSingleUserForBlock(const UserPlatformIdentifier&, Answer userIsBlocked) {
    userIsBlocked(false);
}
void Platform::GetPlatformBlocklist(std::function<void(Identifiers)> onSuccess, Call) {
    onSuccess({});
}
void Platform::NativeBlockedUserCheck(const std::vector<std::string>&, Answer atLeastOneUserIsBlocked) {
    atLeastOneUserIsBlocked(false);
}

bool Platform::IsInternetAvailable() const {
    return Engine::Device::Network().Reach() != Engine::Reachability::None;
}

Engine::Routine Platform::TryEnableCrossPlay(Answer onResult) {
    onResult(true);
    co_return;
}

Engine::Routine Platform::AllowedToReceiveNotifications(Answer allowed) {
    allowed(true);
    co_await Engine::NextFrame();
}

void Platform::ProfanityFilterAsync(const std::string& input, EFilterTextContext, const std::string&,
    std::function<void(const std::string&)> resultCallback) {
    resultCallback(input);
}

}
