/*
 * Covers the change from one scene to another with a loading page. LoadLevel keeps the target in
 * static fields, because the page's component only comes into being with the page's own scene,
 * which it loads next. The component then counts the tips, builds their markers and loads the
 * target in a routine, while each frame handles swipes and the timer. When the page is destroyed,
 * the target's name is used once more to resume the chat. UI_Loading_2 works the same way, but
 * with a fixed wait instead of a bar and tips.
 */
#include "entry/resources/ui_loading.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/profiling.h"
#include "core/helpers/scene_name.h"
#include "core/resources/asset_bundle_manager.h"
#include "core/settings/game_setting.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/texture.h"
#include "engine/host/input.h"
#include "engine/scene/assets.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/progress_bar.h"
#include "entry/steps/entry_manager.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/stage_popups.h"

COMPONENT(UI_Loading);
COMPONENT(UI_Loading_2);

namespace {

constexpr float secondsPerTip = 5;
constexpr double plainPageSeconds = 1.3;
constexpr float shortestSwipe = 50; // pixels
constexpr float progressWhenRead = 0.9f;
constexpr float wideScreen = 0.56f; // height divided by width

void ClearScreen() {
  // Each page's OnDestroy undoes this with ResumeChat.
  HideChat(true);
  CommonMethod::CreateEventClosePopupAreaName();
}

// Loads the loading page itself, which may be in a bundle.
void LoadPage(std::string_view scene) {
  if (GameSetting::GetInstance().useAssetBundle && AssetBundleManager::instance)
    return AssetBundleManager::instance->LoadScene(scene);
  LoadScene(scene);
}

// Returns the picture of the raid in that scene, or "" if it has none.
std::string PictureOfRaid(std::string_view sceneName) {
  const TableManager& tables = *TableManager::instance;
  // The search goes from the scene's name to its reference_id, to the raid that has it as
  // loadmapID, and to the texts of that raid's degeonID. An unknown scene matches no raid, and a
  // miss at any stage gives "".
  const auto* scene = GlobalUtil::GetApplicationLoaded_SceneInfo(sceneName);
  const auto raids = tables.tableDataWorldRaidDungeon.GetDatas();
  const auto raid = std::ranges::find_if(
      raids, [scene](const auto* row) { return scene && row->loadmapID == scene->reference_id; });
  const auto* words =
      raid == raids.end() ? nullptr : tables.tableDataWorldRaidLocal.GetData((*raid)->degeonID);
  return words ? words->dungeon_LoadingIMG : "";
}

Ref<SceneObject> AddMarker(std::string_view name, SceneObject& row) {
  const auto prefab = LoadTemplate(fmt::format("Prefabs/OutGame/OutGameEtc/{}", name));
  return prefab ? prefab->CopyUnder(row, SceneObject::Place::Zero) : nullptr;
}

} // namespace

void UI_Loading::LoadLevel(std::string sceneName, E_SceneType type) {
  nextSceneName = std::move(sceneName);
  nextSceneType = type;
  LoadPage(SceneName::LOADING);
}

void UI_Loading::Describe(Kind<UI_Loading>& kind) {
  kind.Widget("Picture", &UI_Loading::loadingImg);
  kind.Widget("Tip/Title", &UI_Loading::mainText);
  kind.Widget("Tip/Text", &UI_Loading::subText);
  kind.Widget("Tip/Markers", &UI_Loading::grid);
  kind.Widget("Tip/Bar", &UI_Loading::loadingBar);
  kind.Operation("AutoTimeReset", &UI_Loading::AutoTimeReset);
}

void UI_Loading::DataSetting() {
  // Without tables the count is 0. No markers are made then, and UIChange returns at once, so the
  // page shows just its bar.
  maxLoadingDataCount = TableManager::instance ? TableManager::instance->tableDataLoadingInfo.GetCount() : 0;
  if (maxLoadingDataCount > 0) currentDataNum = Random(0, maxLoadingDataCount);
}

void UI_Loading::OnEnable() {
  ClearScreen();
}

void UI_Loading::OnStart() {
  AddTipMarkers();
  StartRoutine(LoadingScene(nextSceneName));
  TextureBgAnchorSetting();
}

void UI_Loading::OnFrame() {
  HandleSwipe();
  AutoChange();
}

void UI_Loading::OnDestroy() {
  ResumeChat(nextSceneName);
  Profiling::EndProfiling(nextSceneName);
}

void UI_Loading::AddTipMarkers() {
  if (maxLoadingDataCount == 0) return;
  AddMarker("LoadingInfoStart", grid->Object());
  for (int tip = 0; tip < maxLoadingDataCount; ++tip) {
    const auto place = AddMarker("LoadingInfo", grid->Object());
    const auto marker = place ? place->Find("img_LoadingInfo") : nullptr;
    // Leaving early makes the list shorter than the number of tips, which UIChange takes as a sign
    // to show none.
    if (!marker) return LogMgr::LogError(LogEnum::Default, "img_LoadingInfo is null");
    marker->name = std::to_string(tip);
    marker->SetActive(false);
    infoImages.push_back(marker);
  }
  AddMarker("LoadingInfoEnd", grid->Object());
  grid->Reposition();
  // With NONE the index doesn't move, so this shows the tip that DataSetting picked at random.
  UIChange(DIRECTION::NONE);
}

void UI_Loading::TextureBgAnchorSetting() {
  const Vec2 screen(ScreenSize());
  // A 1920x1080 screen gives 0.5625 and keeps the picture's proportions. A 2400x1080 screen gives
  // 0.45 and doesn't.
  loadingImg->style.keepAspect = screen.y / screen.x > wideScreen;
}

Routine UI_Loading::LoadingScene(std::string sceneName) {
  Profiling::BeginProfiling(sceneName);
  UnloadUnusedAssets();
  const auto loading = LoadSceneSlowly(sceneName);
  if (!loading) co_return EntryManager::GoToLogin(); // or the player would wait for ever
  while (!loading->done) {
    // Progress counts as full at 0.9, so 0.45 fills half of the bar, and the clamp holds it at 1
    // after that.
    loadingBar->SetValue(std::clamp(loading->progress / progressWhenRead, 0.f, 1.f));
    co_await NextFrame();
  }
}

void UI_Loading::HandleSwipe() {
  if (Touches().empty()) return;
  const Touch& touch = Touches().front();
  if (touch.phase == TouchPhase::Began) downPosition = touch.position;
  if (touch.phase != TouchPhase::Ended || !downPosition) return;
  // Taking the start position out also clears it, so a touch that ends without a recorded start is
  // ignored.
  const Vec2 swipe = touch.position - *std::exchange(downPosition, std::nullopt);
  if (glm::length(swipe) <= shortestSwipe) return;
  // A finger that goes from x 300 to 200 moves by -100 and brings the next tip; the opposite way
  // brings the previous one.
  UIChange(swipe.x > 0 ? DIRECTION::LEFT : DIRECTION::RIGHT);
  // Gives the new tip its full five seconds.
  AutoTimeReset();
}

void UI_Loading::AutoChange() {
  autoTime += Time().delta;
  if (autoTime < secondsPerTip) return;
  AutoTimeReset();
  UIChange(DIRECTION::RIGHT);
}

void UI_Loading::UIChange(DIRECTION direction) {
  if (infoImages.empty() || std::ssize(infoImages) < maxLoadingDataCount) return;
  infoImages[currentDataNum]->SetActive(false);
  const int step = (direction == DIRECTION::RIGHT) - (direction == DIRECTION::LEFT);
  // Adding the count keeps the index from going negative. With 8 tips, a step left from 0 gives 7,
  // and a step right from 7 gives 16 % 8 = 0.
  currentDataNum = (currentDataNum + step + maxLoadingDataCount) % maxLoadingDataCount;
  infoImages[currentDataNum]->SetActive(true);
  const TableDataBaseLoadingInfo& tip =
      *TableManager::instance->tableDataLoadingInfo.GetDataByIndex(currentDataNum);
  mainText->SetText(Text(tip.localize_id));
  subText->SetText(Text(tip.sub_localize_Id));
  // In a raid's scene its picture takes the place of every tip's own. If the texture can't be
  // loaded, the previous one stays.
  const std::string raid = PictureOfRaid(nextSceneName);
  if (const auto picture = LoadAssetAs<Texture>(raid.empty() ? tip.img_url : raid))
    loadingImg->texture = picture;
}

void UI_Loading_2::LoadLevel(std::string sceneName) {
  nextSceneName = std::move(sceneName);
  LoadPage(SceneName::LOADING_2);
}

void UI_Loading_2::OnEnable() {
  ClearScreen();
}

void UI_Loading_2::OnDestroy() {
  ResumeChat(nextSceneName);
}

Routine UI_Loading_2::WaitAndLoad() {
  co_await Seconds(plainPageSeconds);
  // The name is read after the wait, so the latest LoadLevel decides the target.
  LoadScene(nextSceneName);
}
