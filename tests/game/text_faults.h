#pragma once

#include <string>
#include <vector>

class Label;

// What is wrong with how a text lies in its rectangle; "" when nothing is.
std::string FaultOf(const Label& label);

// The same for all texts on the screen, each with the path of its object. Where one of a family
// shows, such as the name of a building, all its kin are tried in its place.
std::vector<std::string> TextFaults();

// The texts on the screen with a word in Latin letters that is no name. In a language of another
// script, these have not been translated.
std::vector<std::string> LatinTexts();
