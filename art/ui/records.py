"""The pictures that content names: for each record of a table under the name that the game looks for.

A record "Fox" of the table "Avatar" in the world "Classic World" is ClassicWorld/Avatar/CL_Avatar_Fox.
"""
import controls
import scenes
from icons import ICONS, icon
from kit import *
from things import THINGS
from things.emblems import star

ATTRIBUTES = {"Happiness": ("heart", "#FC5280"), "Knowledge": ("brain", "#5E7BDB"), "Wealth": ("coins", "#F9731A")}
TILES = {"Start": "start", "Action": "cards", "Family": "heart", "House": "house", "Job": "briefcase", "Stop": "stop", "Payday": "banknote",
         "BonusMoney": "moneybag", "Taxes": "tax", "FateSpin": "spinner", "Birthday": "cake", "Fork": "signpost", "End": "finish"}
FORKS = {"Career": ("briefcase", "orange"), "College": ("mortarboard", "sea"), "StaySingle": ("cat", "teal"), "Marriage": ("rings", "rose"), "Investment": ("piggy_bank", "leaf"),
         "Family": ("dog", "sun"), "ContinueZovu": ("signpost", "sky"), "OnlineCourse": ("laptop", "plum"), "Safe": ("umbrella", "mint"), "Risky": ("parachute", "coral")}


def table(name):
    """The rows of a table as dictionaries."""
    lines = [line for line in (ROOT / "content" / "tables" / f"{name}.table").read_text().splitlines() if line.strip() and line[0] not in "#@"]
    cells = [[cell.strip() for cell in line.split("|")] for line in lines]
    return [dict(zip(cells[0], row)) for row in cells[1:]]


def drawn(drawings, name, kind):
    if name not in drawings:
        raise KeyError(f"{kind} {name} has no picture yet")
    return drawings[name]


def small(thing, x=128, y=128, size=1.0):
    return shadow(place(place(THINGS[thing], -128, -128), x, y, size))


def medal(name, ground, thing, size=256, scale=0.62, rim="{white}"):
    """A thick round disc with a thing on it."""
    body = (shadow(circle(128, 132, 112, dark(ground, 0.4))) + disc(128, 124, 112, rim) + disc(128, 124, 95, ground) + small(thing, 128, 122, scale))
    return Picture(name, (size, size), body, view=(0, 0, 256, 256))


def number(x, y, value, size, fill, edge=None):
    more = f'stroke="{edge}" stroke-width="{size * 0.16}" stroke-linejoin="round" paint-order="stroke"' if edge else ""
    return f'<text x="{x}" y="{y + size * 0.35}" font-family="Quicksand" font-weight="bold" font-size="{size}" fill="{fill}" text-anchor="middle" {more}>{value}</text>'


def of_colours():
    """Everything on screens that shows whose turn, slot or place it is."""
    result = []
    for row in table("Colour"):
        name, colour, bright = row["AssetName"], row["Normal"], row["Highlight"]
        result.append(controls.button(f"Colour/Button/Colour_Button_{name}", colour))
        result.append(Picture(f"Colour/Lobby/Colour_Lobby_{name}", (160, 160), shadow(circle(80, 82, 66, dark(colour, 0.4))) + disc(80, 76, 66, colour)))
        slot = shadow(rounded(14, 10, 228, 228, 60, dark(colour, 0.4))) + slab(14, 8, 228, 220, 60, colour) + rounded(30, 24, 196, 188, 46, bright, 'opacity="0.45"')
        result.append(Picture(f"Colour/Lobby/Slot/Colour_Lobby_Slot_{name}", (256, 256), slot, [84, 96, 84, 84]))
        pin = clay(circle(128, 108, 96, colour) + shape("M62 176L128 250L194 176Z", colour, f'stroke="{colour}" stroke-width="10" stroke-linejoin="round"')) + circle(128, 108, 78, "#FFFFFF")
        result.append(Picture(f"Colour/Locator/Colour_Locator_{name}", (256, 256), shadow(pin), pivot=[0.5, 0]))
        plate = shadow(rounded(10, 6, 172, 112, 50, dark(colour, 0.4))) + slab(10, 6, 172, 104, 50, colour, "clay_small")
        result.append(Picture(f"Colour/PlayerBox/Colour_PlayerBox_{name}", (192, 128), plate, [64, 66, 64, 58]))
        token = shadow(circle(96, 100, 80, dark(colour, 0.4))) + disc(96, 92, 80, colour) + circle(96, 92, 58, "none", 'stroke="#FFFFFF" stroke-width="7" stroke-dasharray="14 12" opacity="0.75"')
        result.append(Picture(f"Colour/Token/Colour_Token_{name}", (192, 192), token))
        banner = shadow(rounded(16, 8, 288, 132, 40, dark(colour, 0.4))) + slab(16, 8, 288, 122, 40, colour) + rounded(30, 22, 260, 94, 28, "none", 'stroke="#FFFFFF" stroke-opacity="0.55" stroke-width="5"')
        result.append(Picture(f"Colour/Instruction/Colour_Instruction_{name}", (320, 160), banner, [70, 80, 70, 72]))
    return result


def of_attributes():
    result = []
    for name, (thing, colour) in ATTRIBUTES.items():
        body = small(thing)
        pale = f'<filter id="pale"><feColorMatrix type="saturate" values="0"/><feComponentTransfer><feFuncR type="linear" slope="0.25" intercept="0.62"/><feFuncG type="linear" slope="0.25" intercept="0.58"/><feFuncB type="linear" slope="0.25" intercept="0.5"/></feComponentTransfer></filter>'
        result.append(Picture(f"Attribute/Attribute_{name}", (256, 256), body))
        result.append(Picture(f"Attribute/Empty/Attribute_Empty_{name}", (256, 256), f'<defs>{pale}</defs><g filter="url(#pale)" opacity="0.75">{body}</g>'))
        result.append(medal(f"Token/Token_{name}", colour, thing, rim="{gold}"))
    unknown = shadow(circle(128, 132, 112, "{stone-}")) + disc(128, 124, 112, "{metal}") + disc(128, 124, 95, "{stone}") + number(128, 124, "?", 130, "#FFFFFF")
    return result + [Picture("Token/Token_None", (256, 256), unknown)]


def of_spins():
    """The numbers of the spinner, in the colours of its fields."""
    colours = ("red", "orange", "sun", "leaf", "sea", "plum")
    result = []
    for value in range(1, 11):
        colour = colours[(value - 1) % 6]
        wedge = clay(shape("M128 232L44 62Q128 6 212 62Z", f"{{{colour}}}", f'stroke="{{{colour}}}" stroke-width="22" stroke-linejoin="round"')) + number(128, 98, value, 92, "#FFFFFF", f"{{{colour}-}}")
        result.append(Picture(f"SpinnerPiece/SpinnerPiece_{value}", (256, 256), shadow(wedge)))
        result.append(Picture(f"SpinResults/IconSpinnerResult_{value}", (256, 256), shadow(circle(128, 132, 108, f"{{{colour}-}}")) + disc(128, 124, 108, f"{{{colour}}}") + number(128, 124, value, 128, "#FFFFFF", f"{{{colour}-}}")))
    return result


def of_education():
    signs = {"Career": "job", "College": "school", "Master": "book"}
    result = []
    for level, sign in signs.items():
        result.append(icon("EducationLevel/White/EducationLevel_White_" + level, ICONS[sign]))
        result.append(icon("EducationLevel/Blue/EducationLevel_Blue_" + level, ICONS[sign], "{info}"))
    return result


def of_forks():
    result = []
    for row in table("ForkChoice"):
        name = row["AssetName"]
        thing, colour = drawn(FORKS, name, "The road")
        ground = disc(128, 124, 112, f"{{{colour}}}")
        result += [
            Picture(f"ForkChoice/Icon/Background/ForkChoice_Icon_Background_{name}", (256, 256), shadow(circle(128, 132, 112, f"{{{colour}-}}")) + ground),
            Picture(f"ForkChoice/Icon/Foreground/ForkChoice_Icon_Foreground_{name}", (256, 256), small(thing, size=0.7)),
            Picture(f"ForkChoice/Icon/Simple/ForkChoice_Icon_Simple_{name}", (256, 256), shadow(circle(128, 132, 112, f"{{{colour}-}}")) + ground + small(thing, 128, 122, 0.7)),
            Picture(f"ForkChoice/ForkChoice_{name}", (512, 384), scenes.show(scenes.party(f"{{{colour}}}"), (thing, 256, 196, 1.3)), view=(0, 0, 512, 384)),
        ]
    return result


def logo():
    """The name of the game, each letter cut from a wood of its own."""
    letters = (("V", 100, -6, "red"), ("a", 210, 4, "orange"), ("r", 304, -4, "sun"), ("n", 386, 3, "leaf"), ("l", 460, -3, "teal"), ("e", 532, 4, "sea"), ("y", 638, -3, "plum"))
    text = 'font-family="Quicksand" font-weight="bold" text-anchor="middle" stroke-linejoin="round"'
    back = front = ""
    for letter, x, turn, colour in letters:
        size = 200 if letter == "V" else 176
        spot = f'transform="translate({x} 178) rotate({turn})" font-size="{size}" {text}'
        back += f'<text {spot} fill="{{white}}" stroke="{{white}}" stroke-width="46">{letter}</text>'
        front += clay(f'<text {spot} fill="{{{colour}}}" stroke="{{{colour}}}" stroke-width="15">{letter}</text>', "clay_small")
    two = circle(776, 122, 84, "{white}") + disc(776, 120, 68, "{accent}") + f'<text x="776" y="162" font-size="118" fill="#FFFFFF" stroke="#FFFFFF" stroke-width="7" {text}>2</text>'
    return Picture("Logo/Logo_en", (1024, 328), shadow(clay(back, "clay_small")) + front + shadow(two), view=(0, 0, 880, 282))


def pictures():
    result = []
    worlds = {row["WorldCode"]: row["AssetName"] for row in table("World")}
    for row in table("Job"):
        code = row["WorldCode"]
        result.append(scenes.picture(f"{worlds[code]}/Job/{code}_Job_{row['AssetName']}", drawn(scenes.JOBS, row["AssetName"], "The job")))
    for row in table("ActionCard"):
        kind, name = row["ActionCardType"], row["AssetName"]
        result.append(scenes.picture(f"ActionCard/{kind}/ActionCard_{kind}_{name}", drawn(scenes.CARDS, name, "The card")))
    for row in table("BucketListCard"):
        result.append(scenes.picture(f"BucketListCard/BucketListCard_{row['AssetName']}", drawn(scenes.WISHES, row["AssetName"], "The wish")))
    for row in table("TileData"):
        result.append(medal(f"TileData/TileData_{row['AssetName']}", row["Color"], drawn(TILES, row["AssetName"], "The tile")))
    return result + of_colours() + of_attributes() + of_spins() + of_education() + of_forks() + [logo()]
