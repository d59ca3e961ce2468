#pragma once
#include <cstdint>
#include <string_view>

// Functions that open and close event windows, rankings and web pages.
namespace CommonMethod {

void CreateEventOpenEventBoard(std::int32_t eventID = 0); // 0: the first event in the list
void CreateEventOpenRankBoard();
void CreateEventOpenAttendance();
void CreateEventOpenEvent(std::string_view url, std::string_view title, std::int32_t type);
void CreateEventOpenWebView(std::int32_t left, std::int32_t top, std::int32_t right, std::int32_t bottom,
                            std::string_view url);
void CreateEventCloseWebView();
void CreateEventOpenPopup_AdPopcorn(std::string_view param);
void CreateEventOpenFirstUpdate();
void CreateEventCloseFirstUpdate();
void CreateEventImplementNextBeginingNotice();

} // namespace CommonMethod
