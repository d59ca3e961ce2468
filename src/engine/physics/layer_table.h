#pragma once
#include <string>

// Reads the layers, and which of them have contacts with each other:
//   <layers>
//     <layer name="Enemy"/>
//     <layer name="Sight" meets="Player, Enemy"/>
//   </layers>
// A layer has contacts with all others unless `meets` limits them. Two layers have contacts if both allow it.
void ReadLayerTable(std::string text, std::string fileName);
// Reads the client's table, "Layers.xml".
void LoadLayerTable();
