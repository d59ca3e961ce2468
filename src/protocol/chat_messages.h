#pragma once
#include "protocol/chat_packet.h"

// Every message of the chat server and its client.
const ChatMessageTable& ChatMessages();
