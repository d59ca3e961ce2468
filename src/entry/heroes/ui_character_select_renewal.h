#pragma once
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "protocol/account/sign_in.h"

template <class T>
class Kind;

// The window in which the player chooses or makes a hero.
class UI_CharacterSelect_Renewal : public Component {
 public:
  static void Describe(Kind<UI_CharacterSelect_Renewal>&) {}

  void SetCharacterInfomation(std::vector<CSPACKET_CHARACTERLIST_CHARINFO> list, std::uint32_t preCharacterId,
                              std::string nickname) {
    characters = std::move(list);
    preCharId = preCharacterId;
    nickName = std::move(nickname);
  }

  std::vector<CSPACKET_CHARACTERLIST_CHARINFO> characters;
  std::uint32_t preCharId = 0;
  std::string nickName;
};
