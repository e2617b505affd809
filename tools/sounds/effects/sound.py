"""What a sound effect is made of."""

from dataclasses import dataclass


@dataclass
class Sound:
    layers: list
    level: float = 0  # dB against the other effects
    room: int = 22  # how long the room answers, 0 to 100; 0 is dry
