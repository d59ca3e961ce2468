#pragma once
#include "features/shop/store_data.h"

// Returns the category's goods for its list. Goods that can be bought come first, sold out ones last.
std::vector<StoreData::Goods> ShownGoods(std::int32_t category);
// Returns the category's goods for its list, but only the next available goods of each group.
std::vector<StoreData::Goods> ShownGoodsByGroup(std::int32_t category);
std::vector<StoreData::PopularItem> ShownPopularGoods();
// Returns all mission packages, also those that can't be bought today: an owner claims the rewards in this
// list.
std::vector<StoreData::Goods> ShownMissionPackages();

// Returns why the hero can't buy the goods yet, or an empty text.
std::string LockOf(const StoreData::StoreItem& goods);
