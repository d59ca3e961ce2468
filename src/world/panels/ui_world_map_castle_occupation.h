#pragma once
#include <map>

#include "engine/scene/object.h"
#include "ui/lists/cui_list_view.h"

template <class T>
class Kind;
class Label;
class Tween;
struct Receive_CastleOccupyWarInfo;
struct Receive_CastleOccupyWarPointChange;
struct Receive_CastleOccupyWarWinnerNotify;

struct GuildRank {
  std::string guildName;
  std::int32_t guildRank = 0; // from 1; guilds with equal points share the best of their places
  std::uint64_t guildPoint = 0;
};

// The panel of a war for a castle. It shows the guilds by their points, the time left, and finally the
// winner.
class UI_WorldMapCastleOccupation : public Component {
 public:
  static void Describe(Kind<UI_WorldMapCastleOccupation>& kind);
  void OnFrame() override;

  void Initialize();
  void InitializeData(const Receive_CastleOccupyWarInfo& war); // replaces the data of an earlier war
  void UpdateGuildData(const Receive_CastleOccupyWarPointChange& change);
  void UpdateUserCount(int count);
  // `start` is the number of seconds until the war begins, and `end` the number from then until it ends.
  void UpdateOccupationTime(std::uint64_t start, std::uint64_t end);
  void FinishOccupation(const Receive_CastleOccupyWarWinnerNotify& winner);
  void FinishOccupation(bool success, const std::string& guildName);
  void OnClick_btnOpen(); // folds the ranking away, or brings it back
  void FoldAway();
  void Close() {}

  std::function<void(bool isInView)> onFold; // called when the player has folded the ranking

 private:
  void InitScroll();
  void UpdateGuildRank();
  std::int32_t GetCurrentRank(std::uint64_t points) const;
  std::vector<std::uint64_t> GetRankIndex() const;
  int OnGetItemCount() const { return static_cast<int>(guildInfos.size()); }
  void OnUpdateItem(int index, SceneObject& row);
  void UpdateGuildRankUI(const GuildRank& guild, const SceneObject& row);

  Ref<SceneObject> reward, openButton;
  Ref<Label> ownPoints, userCount, time;
  Ref<Tween> fold;
  std::int32_t maxUserCount = 0;

  std::map<std::uint64_t, GuildRank> guildInfos;
  std::vector<std::uint64_t> guildIndexes; // in the server's order
  CUIListView listView;
  double warStart = 0, warEnd = 0; // seconds on the clock of RealTime()
  bool isInit = false, isOpen = true; // `isOpen` is true while the ranking is in view
};
