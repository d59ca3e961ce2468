#pragma once
#include "engine/base/date.h"
#include "features/castles/castle_window.h"

class Label;
struct Receive_CastleWarApplication;
struct Receive_CastleWarApplicationBasicInfo;
struct Receive_CastleWarApplicationCancel;
struct Receive_CastleWarApplicationInfo;

// Window in which a guild applies for the siege of a castle. When the time for applications is over, the
// guild can enter from here.
class UI_CastleApplication : public CastleWindow {
 public:
  static inline Ref<UI_CastleApplication> instance;

  static void Describe(Kind<UI_CastleApplication>& kind);
  void OnCreate() override {
    CastleWindow::OnCreate();
    instance = *this;
  }
  void OnFrame() override {
    UpdateApplicationButton();
    CastleWindow::OnFrame();
  }

  static void Open(const Receive_CastleWarApplicationBasicInfo& info);
  void UpdateCastleApplicationInfo(const Receive_CastleWarApplicationInfo& info);
  void UpdateCastleApplication(const Receive_CastleWarApplication& applied);
  void UpdateCastleApplicationCancel(const Receive_CastleWarApplicationCancel& withdrawn);

  void OnClickApplication();
  void OnClickApplicationCancel();

 private:
  void Show(const Receive_CastleWarApplicationBasicInfo& info);
  void AskAbout(std::int32_t castle) override;
  void ShowRow(CastleAuctionItem& row, const CastleData& castle) override;
  void ShowDetails(const CastleData& castle) override;
  std::int32_t OwnCastle() const override { return myGuildApplicationCastleID; }
  std::string_view EntryRefusal(bool isInvolved) const override;

  void ShowSiege(DateTime end) const;
  bool IsApplicationTime() const;
  bool IsSiegeOn() const; // true if the player's guild can enter its castle now
  void UpdateApplicationButton() const;
  void KeepGuilds(CastleData& castle, const std::vector<CSPACKET_CASTLE_WAR_APPLICATION_INFO>& guilds) const;

  std::int32_t myGuildApplicationCastleID = 0;
  DateTime applicationEnd, siegeBegin; // by the server's clock
  Ref<SceneObject> guildGrid, applyButton, cancelButton;
  Ref<Label> siegeTitle, siegeTime;
  RowPool<CastleGuildItem> guildRows;
};
