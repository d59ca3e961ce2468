#pragma once
#include "features/shop/store_data.h"

// Which goods of a category its list shows, in what order: what can be bought first, what is sold out last.
std::vector<StoreData::Goods> ShownGoods(std::int32_t category);
// The same, but of each group of goods only the next one that can be bought.
std::vector<StoreData::Goods> ShownGoodsByGroup(std::int32_t category);
std::vector<StoreData::PopularItem> ShownPopularGoods();
// All packages of missions, also those that nobody can buy today: who has one claims its rewards there.
std::vector<StoreData::Goods> ShownMissionPackages();

// Why the hero can't buy them yet; empty when he can.
std::string LockOf(const StoreData::StoreItem& goods);
