"""Things in full colour, each drawn on a field of 256 x 256. Scenes put them together."""
from things import animals, emblems, food, home, outside

THINGS = emblems.THINGS | food.THINGS | home.THINGS | outside.THINGS | animals.THINGS


def pictures():
    """Those that screens use by themselves."""
    from kit import Picture, shadow
    return [Picture("things/" + name, (256, 256), shadow(THINGS[name])) for name in emblems.THINGS]
