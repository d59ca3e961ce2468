#pragma once
#include <string>

// Which layers there are, and whose colliders meet:
//   <layers>
//     <layer name="Enemy"/>
//     <layer name="Sight" meets="Player, Enemy"/>
//   </layers>
// A layer meets all unless it says which. Two meet when each allows the other.
void ReadLayerTable(std::string text, std::string fileName);
// The one that ships with the client, "Layers.xml".
void LoadLayerTable();
