/*
 * Declares two free functions that post the OpenLoading and CloseLoading events.
 */
#pragma once

namespace CommonMethod {

void CreateEventOpenLoading();
void CreateEventCloseLoading();

} // namespace CommonMethod
