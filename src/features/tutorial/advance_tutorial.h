#pragma once

// The guided button was touched: a lesson that waits for it goes on.
void AdvanceTutorial();
