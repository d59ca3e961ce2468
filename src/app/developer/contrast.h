#pragma once
#include <span>

#include "engine/widgets/interface_view.h"

class Label;

// Returns the colour that pictures show at that pixel, drawn from back to front. Its alpha says how much of
// the scene they cover there.
Color ColorAt(Vec2 pixel, std::span<const InterfaceView::Sight> pictures);

// Returns the contrast of two colours, from 1 for equal ones to 21 for black and white. Uses the
// formula of the Web Content Accessibility Guidelines.
float Contrast(const Color& one, const Color& other);

// Returns the contrast between a label's letters and the colour behind them, or the median if the letters
// have several colours. An outline counts as the colour behind the letters if that is better. The label must
// show letters.
float ContrastOf(const Label& label, const Color& behind);
