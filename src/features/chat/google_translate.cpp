/*
 * Posts a line to a web translation service and passes the result to a callback once the answer is
 * there. If the request fails or the answer lacks the text, the callback still runs, with an empty
 * string. `TranslateText` doesn't check for a configured URL itself, so callers should ask
 * `IsAvailable` first.
 */
#include "features/chat/google_translate.h"

#include <nlohmann/json.hpp>

#include "core/helpers/log_mgr.h"
#include "core/settings/game_setting.h"
#include "core/settings/language_helper.h"
#include "engine/base/json.h"
#include "engine/host/web.h"

namespace {

constexpr double patience = 10; // seconds to wait for the service

std::string TextIn(const WebAnswer& answer) {
  const auto reply = ParseJson(answer.body);
  const nlohmann::json::json_pointer text("/data/translations/0/translatedText");
  // The order matters: `reply[text]` is read only after `contains` has found the path. Index 0 is
  // enough, because each request has a single text.
  const bool isThere = answer.Ok() && reply.contains(text) && reply[text].is_string();
  if (!isThere) LogMgr::LogWarning(LogEnum::Default, "A line wasn't translated: {}", answer.error);
  return isThere ? reply[text].get<std::string>() : "";
}

} // namespace

bool GoogleTranslate::IsAvailable() {
  return !GameSetting::GetInstance().translateUrl.empty();
}

void GoogleTranslate::TranslateText(const std::string& text, std::function<void(const std::string&)> done) {
  const GameSetting& setting = GameSetting::GetInstance();
  const nlohmann::ordered_json body{
      {"q", text}, {"target", LanguageHelper::Get2LetterISOCodeFromSystemLanguage()}, {"format", "text"}};
  SendWeb({.url = setting.translateUrl + "/language/translate/v2?key=" + EscapeForUrl(setting.translateKey),
           .method = "POST",
           .headers = {"Content-Type: application/json; charset=utf-8"},
           .body = body.dump(),
           .timeout = patience},
          [done = std::move(done)](const WebAnswer& answer) { done(TextIn(answer)); });
}
