/*
 * Translates the names and chat lines that the server words in English into Korean. The English
 * text itself is the key, so callers pass it to Realm::InItsTongue and get back what to show. A
 * flag in the realm decides whether the table is used at all. Realm::SpeakKorean sets that flag
 * and renames the worlds that exist by then; other texts are translated when somebody asks for
 * them.
 */
#include <map>

#include "practice/realm.h"

namespace practice {

namespace {

// Keys must match the English text exactly, including case and punctuation: a line changed
// elsewhere but not here silently stays English. Lines with {} have to be looked up before the gap
// is filled, since "Good day, Cora!" isn't a key. Each translation needs as many gaps as its key.
// If a key occurs twice, the map keeps one entry and drops the other without an error.
const std::map<std::string_view, std::string_view> korean{
    // Worlds
    {"Birch", "자작나무"},
    {"Cedar", "삼나무"},
    {"Thorn", "가시나무"},
    {"Alder", "오리나무"},
    {"Maple", "단풍나무"},
    // Bots
    {"Alwin", "가람"},
    {"Brann", "바위"},
    {"Cora", "초롱"},
    {"Delia", "달래"},
    {"Edric", "이든"},
    {"Falk", "보라매"},
    {"Greta", "가온"},
    {"Hanna", "한나"},
    {"Ivo", "이로"},
    {"Jorun", "조약돌"},
    {"Kelda", "겨울"},
    {"Lothar", "도담"},
    {"Mirren", "미르"},
    {"Nils", "나루"},
    {"Odila", "오름"},
    {"Perrin", "피리"},
    {"Quinn", "구름"},
    {"Ragna", "라온"},
    {"Sorrel", "소리"},
    {"Tamsin", "다솜"},
    {"Ulric", "우람"},
    {"Vesna", "봄이"},
    {"Wendel", "온새"},
    {"Yrsa", "여울"},
    {"Merchant Ada", "상인 아라"},
    {"Merchant Berend", "상인 버들"},
    {"Merchant Celia", "상인 세리"},
    {"Merchant Dorin", "상인 도린"},
    {"Aldric", "아라"},
    {"Brenna", "보미"},
    {"Cassia", "고운"},
    {"Dagny", "단비"},
    {"Eamon", "윤슬"},
    {"Freya", "별하"},
    {"Gareth", "강산"},
    {"Hesper", "한별"},
    {"Ivor", "이솔"},
    {"Junia", "잔디"},
    {"Kael", "가을"},
    {"Liora", "리라"},
    {"Magnus", "마루"},
    // Halves of the other bots' names
    {"Al", "은"},
    {"Ber", "별"},
    {"Cal", "꽃"},
    {"Dor", "달"},
    {"El", "해"},
    {"Fen", "풀"},
    {"Gil", "강"},
    {"Hal", "하늘"},
    {"Is", "이슬"},
    {"Jo", "잔"},
    {"Kor", "큰"},
    {"Lin", "솔"},
    {"Mar", "물"},
    {"Nor", "눈"},
    {"a", "빛"},
    {"an", "찬"},
    {"bert", "바람"},
    {"da", "돌"},
    {"en", "누리"},
    {"ia", "비"},
    {"mund", "마루"},
    {"ric", "결"},
    {"wen", "새"},
    {"win", "샘"},
    // Guilds
    {"Embers", "잿불"},
    {"Reeds", "갈대숲"},
    {"Blossoms", "꽃무리"},
    {"Owls", "부엉이"},
    {"Foxes", "여우굴"},
    {"Larks", "종달새"},
    {"Badgers", "오소리"},
    {"Ravens", "까마귀"},
    {"Otters", "수달"},
    {"Thistles", "엉겅퀴"},
    {"Harbour", "항구"},
    {"Lanterns", "등불"},
    {"Millers", "방앗간"},
    {"Pilgrims", "순례자"},
    {"Sparrows", "참새"},
    {"Tanners", "갖바치"},
    {"Wardens", "파수꾼"},
    {"Anvils", "모루"},
    {"Beacons", "봉화"},
    {"Cinders", "불씨"},
    {"Drifters", "나그네"},
    {"Foragers", "약초꾼"},
    {"Herons", "왜가리"},
    {"Ironwood", "박달나무"},
    // Lines of bots and of the server
    {"Hunting", "같이 사냥해요"},
    {"{} welcome you!", "{} 길드에 잘 오셨습니다!"},
    {"Good day, {}!", "{}님, 안녕하세요!"},
    {"Fine weather for a hunt, isn't it?", "사냥하기 좋은 날씨네요."},
    {"I'm saving up for a horse.", "저는 말을 사려고 골드를 모으고 있어요."},
    {"The dungeon on the hill is no place to go alone.", "언덕의 던전은 혼자 갈 곳이 아니에요."},
    {"Good luck out there, {}!", "{}님, 행운을 빌어요!"},
    {"Gladly. Lead the way!", "좋아요. 앞장서세요!"},
    {"Not today, I'm afraid.", "미안하지만 오늘은 안 되겠어요."},
    {"Well met! I'm right behind you.", "반가워요! 바로 따라갈게요."},
    {"Thanks for having me!", "끼워 주셔서 고마워요!"},
    {"Off we go, then!", "그럼 출발할까요?"},
    {"Good, I was getting bored.", "마침 심심했는데 잘됐네요."},
    {"Thank you for your note. See you soon!", "쪽지 고마워요. 곧 봐요!"},
    {"I can't, sorry.", "미안해요, 안 되겠어요."},
    {"The gates stay open tonight.", "오늘 밤에는 성문이 열려 있습니다."},
    {"Game master", "운영자"},
    {"The shop has a sale for half an hour.", "30분 동안 상점에서 할인 행사를 합니다."},
    {"For half an hour, the shop sells once more what is sold out for you.",
     "30분 동안 이미 다 구매한 상품을 상점에서 한 번 더 구매할 수 있습니다."},
    {"Hunters gain more here for three minutes.", "3분 동안 이곳에서 사냥하면 더 많이 얻습니다."},
    {"Hunt until the time is up. Whatever falls is back in a minute.",
     "시간이 끝날 때까지 사냥하세요. 쓰러진 몬스터는 1분 뒤에 돌아옵니다."},
    {"Slain by your guild in this raid: {}", "이번 레이드에서 길드가 처치한 몬스터: {}마리"},
    {"The raid is over. Slain by your guild: {}", "레이드가 끝났습니다. 길드가 처치한 몬스터: {}마리"},
    {"The servers rest in ten minutes.", "10분 뒤에 서버가 쉽니다."},
};

} // namespace

// Falls back to the given text if the realm doesn't speak Korean or the table lacks the entry.
// With the flag set, "Birch" becomes "자작나무", while an unknown "Oak" stays "Oak".
std::string Realm::InItsTongue(std::string_view english) const {
  const auto found = korean.find(english);
  return std::string(speaksKorean && found != korean.end() ? found->second : english);
}

void Realm::SpeakKorean() {
  // Has to be set before the loop, because InItsTongue reads it and would otherwise return the
  // English names.
  speaksKorean = true;
  // Overwrites the names in place, so the English ones are gone afterwards. A second call does no
  // harm: the Korean names aren't keys and come back unchanged. A world added later keeps the name
  // it was given.
  for (World& world : worlds) world.info.wstrWorldName = InItsTongue(world.info.wstrWorldName);
}

} // namespace practice
