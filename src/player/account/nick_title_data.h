#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct Receive_TitleChange;
struct Receive_TitleGetNotify;
struct Receive_TitleInfo;

// A title as its window shows it.
struct NickTitleInfo {
  std::int32_t id = 0;
  std::string name;
  std::int32_t grade = 0;
  std::array<std::int32_t, 5> Title_Type_Job_Condition{};
  std::array<std::int32_t, 5> Title_Type_Condition{};
  std::array<std::int32_t, 5> Title_Type_Count{};
  bool isEquip = false;
  bool isGet = false;
  std::string title_desc;
  std::string title_get_desc;
  std::int32_t type_get_desc = 0;
  std::array<std::int32_t, 10> option_type{};
  std::array<std::int32_t, 10> option_value{};
  std::array<std::uint32_t, 5> nProgressValue{};
  std::int32_t maxTime = 0;
};

// The hero's titles, as the server last sent them, and which of them are new: ThisHero().Of<NickTitleData>().
// The device stores the new ones until the player has seen them.
class NickTitleData {
 public:
  void InitTitleData(const Receive_TitleInfo& titles);
  void SetTitleData(const Receive_TitleGetNotify& gained);
  void EquipTitle(const Receive_TitleChange& change);

  // A title that the table lacks is never marked.
  void SetAddNewTitle(std::int32_t id);
  void ClearNewTitle(); // nothing calls this
  void ClearNewTitle(std::int32_t grade);
  bool CheckNewTitle() const;
  bool CheckNewTitle_Grade(std::int32_t grade) const;

  std::shared_ptr<Receive_TitleInfo> title_info; // null until the server has sent it
  std::int32_t equip_id = 0;
};
