#pragma once
#include <string>
#include <vector>

#include "ui/popups/popup.h"

class Label;
struct CSPACKET_CHANNELINFO;
struct Receive_Channel_Change;
struct Receive_Channel_List;

enum class CHANNEL_TRAFFIC : std::int32_t { LEVEL1, LEVEL2, LEVEL3, LEVEL4, MAX };

struct ChannelListInfo {
  std::int32_t channelID = -1;
  CHANNEL_TRAFFIC traffic = CHANNEL_TRAFFIC::LEVEL1;
};

// Lists the channels of a town, which are parallel copies of it, page by page. Asks the server to move the
// player to another one.
class UI_WorldMap_Channel : public Popup {
 public:
  static inline Ref<UI_WorldMap_Channel> instance;

  static void Describe(Kind<UI_WorldMap_Channel>& kind);
  void OnCreate() override { instance = *this; }

  void Enable_SceneChange();
  void OnClick_ChannelList();
  void OnClick_Close();

  // Messages from the server.
  void ReceiveChannelList(const Receive_Channel_List& page);
  void ReceiveChannelChange(const Receive_Channel_Change& answer);
  void SetCurrentChannelID(std::int32_t id);
  void Channel_Full_Popup();

  static CHANNEL_TRAFFIC ChannelTraffic(std::int32_t state);

  std::int32_t currentChannelID = 0;
  bool channelChange = false; // the player is changing the channel; the change of scene is still to come

 private:
  static ChannelListInfo ConvertChannelListInfo(const CSPACKET_CHANNELINFO& channel);
  static Routine ShowDelayTooltip(std::string text);

  void RequestNextPage();
  void OpenList();
  void UpdateUI();
  void SetChannelItemInfo(const ChannelListInfo& channel, SceneObject& item);
  void DragComplete();
  void OnClickMoveChannel(std::int32_t channelID);
  void SendChannelChange();
  void CloseEvent();
  void DeleteChannelList();

  Ref<SceneObject> button, indicator, channelListObject;
  Ref<Label> indicatorLabel;
  std::vector<ChannelListInfo> channelInfos;
  std::int32_t currentPageNum = 0, maxPageNumber = 0;
  std::int32_t addChannelCount = 0; // number of channels on the last page
  std::int32_t selectChannelID = 0;
  bool sendUpdateChannelList = false; // a page has been requested
};
