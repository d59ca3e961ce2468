/*
 * Checks what becomes of typed text before others see it: prohibited words are masked, blank
 * messages are told apart, and a refused line raises a tooltip. The first two tests call the
 * functions directly, the last one runs the game's windows.
 */
#include "features/chat/typed_text.h"

#include "engine/scene/assets.h"
#include "features/chat/chatting_manager.h"
#include "kit/window_game.h"
#include "tables/local_text.h"

namespace {

TEST(ProhibitedWords, AreMaskedWhereverTheyStandAndTheLongestFirst) {
  ProhibitedWordsFilter filter;
  for (const char* word : {"ab", "ABC", "bad", "나쁜말", "ЖУК", ""}) filter.AddProhibitedWords(word);
  // Where two words match at one place the longer wins: "xABCd" has "ab" and "ABC" at its second
  // letter, and three stars come out. Stars count characters, not bytes, as "나쁜말" shows.
  const struct {
    const char* typed;
    const char* shown;
  } cases[] = {{"xABCd", "x***d"},
               {"badbad", "******"},
               {"ba", "ba"},
               {"", ""},
               {"ababc", "*****"},
               {"이 나쁜말!", "이 ***!"},
               {"Жук и жук", "*** и ***"},
               {"BA[D]", "BA[D]"},
               {"😀bad😀", "😀***😀"}};
  for (const auto& [typed, shown] : cases) {
    EXPECT_EQ(filter.Filter(typed), shown);
    EXPECT_EQ(filter.CheckWord(typed), std::string_view(typed) != shown) << typed;
  }
}

TEST(TypedText, KnowsBlanks) {
  using Chat = ChattingManager;
  for (const char* blank : {"", " ", "   "}) EXPECT_FALSE(Chat::CheckPossibleMessage(blank));
  for (const char* text : {" a", "\t", "가"}) EXPECT_TRUE(Chat::CheckPossibleMessage(text));
  EXPECT_EQ(Chat::RemoveLastSpaceBar("a b  "), "a b");
  EXPECT_EQ(Chat::RemoveLastSpaceBar("   "), "");
}

TEST_F(WindowGame, WhatOthersMayNotReadIsRefused) {
  LoadTemplate("Prefabs/DontDestroy/UI_Chatting")->Copy();
  EXPECT_TRUE(MayBeRead("Come along!"));
  EXPECT_FALSE(MayBeRead("치트코드 팝니다"));
  Frame(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Slang_Word"));
}

} // namespace
