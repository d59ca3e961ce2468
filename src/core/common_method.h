#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>

using OnClickConfirm = std::function<void()>;
using OnClickCancel = std::function<void()>;

// Helpers that the whole client shares. The functions of a topic stand in a source file of their own.
class CommonMethod {
 public:
  // Texts in the player's language, by key or number: "" for one that isn't known. "[n1]", "[n2]" and so on
  // stand for the values, "[n]" for the first.
  static std::string GetLocalText(std::string_view id);
  static std::string GetLocalText(std::int32_t id);
  static std::string GetLocalText(std::string_view id, std::string_view value);
  static std::string GetLocalText(std::string_view id, std::span<const std::string> values);
  static std::string GetQuestLocalText(std::string_view id);
  static std::string GetQuestLocalText(std::int32_t id);
  static std::string GetLocalTextPacketError(std::string_view id);
  static std::string GetLocalTextPacketError(std::int32_t id);
  // Fills a text that is at hand; "[n]" stays.
  static std::string GetLocalTextDirect(std::string_view localize, std::span<const std::string> values);
  // Texts in tables write "^" for a comma.
  static std::string WithCommas(std::string text);

  // Changes the scene.
  static void LoadLevel(std::string_view scene, bool showLoadingPage);

  // Requests to the common windows. They show in the next frame.
  static void CreateEventOpenTooltip(std::string_view content);
  static void CreateEventOpenTooltip_Manual(std::string_view content); // until it is closed
  static void CreateEventCloseTooltip_Manual();
  static void CreateEventOpenSystemNotice(std::string_view notice);
  static void CreateEventOpenPopup_OneBtn(std::string_view content, OnClickConfirm onConfirm,
                                          OnClickCancel onCancel);
  static void CreateEventOpenPopup_TwoBtn(std::string_view content, OnClickConfirm onConfirm,
                                          OnClickCancel onCancel);
  static void CreateEventOpenLoading();
  static void CreateEventCloseLoading();
};
