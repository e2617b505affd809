"""What a sound effect is made of."""

from dataclasses import dataclass


@dataclass
class Sound:
    layers: list
    level: float = 0  # dB relative to the other effects
    room: int = 22  # how long the room reverberates, 0 to 100; 0 is dry
    length: float = 0  # exact seconds, for a clip that the game repeats; 0: until it has died away
    loop: float = 0  # seconds of an endless sound; its layers must last 3 seconds longer
    quality: int = 4  # of the file
