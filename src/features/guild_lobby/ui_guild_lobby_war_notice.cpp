/*
 * Polls the state of the guild's war in each frame and redraws the notice only when it differs
 * from the state shown last. The same stored state decides what a click on the button does, so the
 * action fits the label that the player sees.
 */
#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"

using enum GuildWarState;

// Shows the state of the guild's war, and has a button that leads to the war or its result. Until an enemy
// has been found, the leaders can withdraw the guild with that button.
class UI_GuildLobbyWarNotice : public Component {
 public:
  using Self = UI_GuildLobbyWarNotice;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("LabelNotice", &Self::notice);
    kind.Widget("SpriteLabelEffect", &Self::effect);
    kind.Widget("IntoWarButton", &Self::button);
    kind.Widget("IntoWarButton/Label", &Self::buttonLabel);
    kind.Operation("OnClickIntoWar", &Self::OnClickIntoWar);
  }

  void OnFrame() override {
    const GuildWarState state = GuildData::GetGuildWarState();
    // As shown starts as NONE, nothing is drawn until the first other state arrives.
    if (state != shown) Show(shown = state);
    // Set in each frame, not just on a change of state, because the player's authority can change
    // while the state stays WAITING.
    button->SetActive(state != WAITING || GuildData::HasAuthority());
  }

  void OnClickIntoWar() {
    UI_GuildLobbyManager& lobby = *UI_GuildLobbyManager::instance;
    shown == WAITING ? lobby.EventClickedGuildWarCancelButton() : lobby.EventClickedGuildWarButton();
  }

 private:
  struct Look {
    std::string_view text, line, button;
    Color color;
  };

  static Look LookOf(GuildWarState state) {
    if (state == WAITING)
      return {"IDS_GuildWar_Notice_Request", "line_07", "IDS_Guild_Main_RequestCancel",
              FromRgb(168, 255, 208)};
    if (state == MAINTENANCE)
      return {"IDS_GuildWar_Notice_Prepare", "line_05", "IDS_GuildWar_Notice_ToBattlefield",
              FromRgb(255, 240, 170)};
    // Covers all the remaining states, including a return to NONE.
    return {"IDS_GuildWar_Notice_War", "line_08", "IDS_GuildWar_Notice_ToBattlefield",
            FromRgb(255, 152, 136)};
  }

  void Show(GuildWarState state) {
    const Look look = LookOf(state);
    notice->SetText(Text(look.text));
    notice->color = look.color;
    effect->SetName(look.line);
    buttonLabel->SetText(Text(look.button));
  }

  GuildWarState shown = NONE;
  Ref<Label> notice, buttonLabel;
  Ref<Sprite> effect;
  Ref<SceneObject> button;
};

COMPONENT(UI_GuildLobbyWarNotice);
