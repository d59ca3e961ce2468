#pragma once
#include <array>
#include <cstdint>

// The rows of System_Variable: prices, limits and items that client and server both use.
namespace VariableId {

// Guilds: the price of founding one, and the costs for its members and enemies.
inline constexpr std::int32_t foundingPrice = 2041, foundingCurrency = 2042, guildNameItem = 5016;
struct GuildGift {
  std::int32_t step, most, contribution, points;
};
inline constexpr GuildGift giftOfGold{2043, 2044, 2045, 2046}, giftOfCrystals{2047, 2048, 2049, 2050};
inline constexpr std::int32_t hostileSealHours = 5134, hostileSealPrice = 5135, hostileGoldHours = 5136,
                              hostileGoldPrice = 5137;

// Wars of guilds, and for castles. The days' times are written as hhmm.
inline constexpr std::int32_t guildWarTime = 2017, guildWarPreparationHours = 2020,
                              guildWarPreparationMinutes = 2022, guildWarMinutes = 2025, mostFighters = 2600,
                              fewestFighters = 2601;
inline constexpr std::int32_t siegeWeekDay = 2500, siegeTime = 2501, siegeApplicationMinutes = 2502,
                              siegeMatchingMinutes = 2503, siegePreparationMinutes = 2504,
                              siegeMinutes = 2505, siegeNotice = 2507, siegeApplicationPrice = 2515,
                              castleCrowd = 2951;

// The chat. Each id with `Notice` in its name contains the id of a text.
inline constexpr std::int32_t chatLevel = 5018, chatDelay = 5020, chatMoveItem = 2401, chatMoveCount = 2402,
                              gemNotice = 5127, upgradeNotice = 5129, transcendNotice = 5131,
                              levelNotice = 5133;

// Trade. A fee is a share of the price, or in the edition KW a number of items.
inline constexpr std::int32_t marketCurrency = 5019, listingFee = 4001, renewalFee = 4002,
                              saleFeePercent = 4003, hasFixedFee = 5175, fixedFeeItem = 5176,
                              fixedFeeCount = 5177, exchangeTicket = 5155, crystalGiftItem = 5156,
                              topBarTicket = 5178;

// Prices and limits for changing items.
inline constexpr std::int32_t mostPicked = 5053, lostItemTicket = 5001, lostItemTicketCount = 5002,
                              lostItemMinutes = 5003;
// Each part of the equipment has a kind of enchant scroll, counted from the first. All costumes share one
// kind.
inline constexpr std::int32_t firstScrollKind = 5034, costumeScrollKind = 5119;
inline constexpr std::array costumeKinds{5115, 5116, 5117, 5118, 5120, 5121, 5122, 5123};
inline constexpr std::int32_t gemRemovalPrice = 5052, gemReturnPrice = 5056, gemReturnCurrency = 5170;
inline constexpr std::int32_t tokenLockPrice = 5138, tokenUnlockPrice = 5139, tokenPrice = 5140;
inline constexpr std::int32_t transcendCurrency = 5004, transcendEnchantPrice = 5009,
                              transcendMostAhead = 5010, transcendLeastAhead = 5011,
                              transcendScrollRate = 5012, transcendEnchantScroll = 5013,
                              transcendsOnlyItsLike = 5064;
inline constexpr std::array transcendPrices{5110, 5109, 5108, 5107, 5007,
                                            5006, 5005, 5106, 5065}; // by grade, from 1

// Renaming and reviving heroes, and restoring their lost experience.
inline constexpr std::int32_t heroNameItem = 5015, lostExpHour = 5041, lostExpItem = 5049,
                              revivalSeconds = 5181, leavingSeconds = 5182;

// Events. The row with the number of a wheel's steps is followed by the steps, each with the price of a turn.
inline constexpr std::int32_t eventShopCategory = 5014, wheelSteps = 5021, wheelStepSeconds = 5032;

// The sign-in, and the announcements of the world.
inline constexpr std::int32_t captchaSecondsAtHeroes = 5153, captchaSecondsAtSignIn = 5158,
                              captchaAttempts = 5162, regionAlertSeconds = 5160, bossNoticeMinutes = 5124,
                              hoursFromUniversalTime = 5114;

} // namespace VariableId
