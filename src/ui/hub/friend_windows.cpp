// The hub's openers for the window of friends.
#include "core/settings/edition.h"
#include "features/friends/ui_friend.h"
#include "ui/hub/support_manager.h"

namespace {

constexpr HubWindow friends{"Prefabs/OutGame/OutGameEtc/UI_Friend", &SupportManager::IsFriend, true};
constexpr HubWindow friendsKw{"Prefabs/OutGame/OutGameEtc/UI_FriendKW", &SupportManager::IsFriend, true};

} // namespace

void SupportManager::OpenFriend() {
  // An open window is left as it is. The edition only decides which of the two prefabs is loaded.
  if (!UI_Friend::instance) OpenWindow(IsKwEdition() ? friendsKw : friends);
}

void SupportManager::CloseFriend() {
  // Closing goes through the window's own back button, so without a window nothing happens.
  if (UI_Friend::instance) UI_Friend::instance->BackButtonClick();
}

void SupportManager::FriendCloseEvent() {
  CloseWindow(friends);
}
