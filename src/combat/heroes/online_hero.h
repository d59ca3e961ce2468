#pragma once
#include <cstdint>
#include <string>

#include "core/helpers/hook.h"
#include "engine/base/ref.h"

class PlayerUnitController2;
class SceneObject;

// Interface of a player's hero in a town or field for cameras, fights and the HUD.
class OnlineHero {
 public:
  virtual ~OnlineHero() = default;

  // Returns the hero whose component the object has, or null.
  static const OnlineHero* Of(const SceneObject& object);

  virtual SceneObject& Figure() const = 0;
  // Returns true if the hero's mount needs a higher camera.
  virtual bool SitsHigh() const = 0;
  // Returns true if the hero has a buff that the given one would replace.
  virtual bool CheckGroupBuffID(std::int32_t buffID, std::int32_t groupID) const = 0;
  // Shows or hides the light around a hero who puts on another item.
  virtual void Display_ChangeEquipFX(bool show) = 0;

  std::uint32_t objectID = 0;
  std::string nickName;
  bool isLocalPlayer = false;
};

// Returns the player's own hero, or null outside of towns and fields.
inline constinit Hook<OnlineHero*()> OwnOnlineHero;
// Returns the controller of the player's own hero, or null outside of fields.
Ref<PlayerUnitController2> OwnFieldHero();
