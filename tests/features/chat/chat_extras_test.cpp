// Functions that no window uses at present.
#include "core/settings/game_setting.h"
#include "features/chat/chat_lines.h"
#include "features/chat/google_translate.h"
#include "kit/web_server.h"
#include "kit/window_game.h"
#include "protocol/items/inventory.h"

namespace {

using ChatExtras = WindowGame;

// The local service stands in for the real one: it keeps the last request for the checks below and
// answers a text containing "broken" with an empty JSON object.
TEST_F(ChatExtras, ALineIsTranslatedInTheBackgroundAndAFailureSaysNothing) {
  std::string asked;
  WebServer service([&](const std::string& request) {
    asked = request;
    return request.find("broken") == request.npos
               ? WebServer::Ok(R"({"data": {"translations": [{"translatedText": "안녕"}]}})")
               : WebServer::Ok("{}");
  });
  // This has to come before the two settings below, because the function is unavailable without
  // them.
  EXPECT_FALSE(GoogleTranslate::IsAvailable());
  GameSetting::GetInstance().translateUrl = service.Url("");
  GameSetting::GetInstance().translateKey = "a key";
  std::optional<std::string> heard;
  const auto translate = [&](const std::string& text) {
    heard.reset();
    GoogleTranslate::TranslateText(text, [&](const std::string& translated) { heard = translated; });
    EXPECT_FALSE(heard); // the call doesn't wait for the answer
    EXPECT_TRUE(Soon([&] { return heard.has_value(); }));
    // "none" would mean that the callback never ran, so the "" expected for "broken" proves that a
    // failure is still reported, as an empty text.
    return heard.value_or("none");
  };
  EXPECT_EQ(translate("\"Hi\"\nthere"), "안녕");
  EXPECT_NE(asked.find("/language/translate/v2?key=a%20key"), asked.npos);
  // Both strings are raw, so the request must hold a backslash before each quote and before the n,
  // not a real line break.
  EXPECT_NE(asked.find(R"({"q":"\"Hi\"\nthere","target":")"), asked.npos);
  EXPECT_EQ(translate("broken"), "");
}

TEST_F(ChatExtras, AFindReportedByTheGameServerReadsLikeOneOfTheChatServer) {
  Receive_SystemItemGet find;
  find._nickname = "Aru";
  find._nMonsterID = 20010003;
  find._sItemInfo.item_ID = 11015001;
  const auto line = CreateChatData_System_GetItem(find);
  EXPECT_NE(line->m_message.find("Aru"), std::string::npos);
  EXPECT_EQ(line->m_get_item_id, 11015001);
}

} // namespace
