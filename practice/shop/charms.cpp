// Charms that make hunting and gathering quicker for a while.
#include "practice/shop/shop.h"

namespace practice {
namespace {

const Shelf charms({
    {.id = 23030, .category = 23, .item = 54002007, .price = Gold(300)},
    {.id = 23031, .category = 23, .item = 54002008, .price = Gold(300)},
    {.id = 23032, .category = 23, .item = 54004008, .price = Crystal(20)},
    {.id = 23033, .category = 23, .item = 54004006, .price = Crystal(20)},
    {.id = 23034, .category = 23, .item = 54004007, .price = Crystal(20)},
});

} // namespace
} // namespace practice
