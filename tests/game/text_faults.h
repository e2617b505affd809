#pragma once

#include <string>
#include <vector>

class Label;

// Says what is wrong with how a text fits its rectangle; "" if nothing is.
std::string FaultOf(const Label& label);

// The same for all texts on the screen, each with the path of its object. If a text belongs to a
// family, such as the names of buildings, all texts of the family are tried in its place.
std::vector<std::string> TextFaults();

// The texts on the screen with a word in Latin letters that isn't a name. In languages with
// another script, these haven't been translated.
std::vector<std::string> LatinTexts();
