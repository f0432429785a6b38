"""The puzzles that players complete over many games: six pieces in two rows, which together show what is unlocked."""
import scenes
from kit import *

COLUMNS, ROWS, SIDE = 3, 2, 150
MARGIN = 20
PUZZLES = {
    "Avatar": (scenes.party("{sun}"), ("owl", 110, 240, 0.95), ("fox", 400, 240, 0.95), ("llama", 256, 220, 1.1)),
    "Outfit": (scenes.party("{lilac}"), ("trousers", 256, 236, 0.95), ("top_hat", 256, 92, 0.62), ("boots", 110, 236, 0.8), ("socks", 410, 230, 0.85)),
}


def outline(column, row):
    """Clockwise from the upper left corner. Where a piece has a knob its neighbour has a gap."""
    left, top = MARGIN + column * SIDE, MARGIN + row * SIDE
    corners = [(left, top), (left + SIDE, top), (left + SIDE, top + SIDE), (left, top + SIDE)]
    knobs = [None if row == 0 else column % 2 == 0, None if column == COLUMNS - 1 else (row + column) % 2 == 0,
             None if row == ROWS - 1 else column % 2 == 1, None if column == 0 else (row + column - 1) % 2 == 1]
    path = f"M{left} {top}"
    for (x, y), (to_x, to_y), knob in zip(corners, corners[1:] + corners[:1], knobs):
        if knob is not None:
            near, far = ((x + (to_x - x) * part, y + (to_y - y) * part) for part in (0.42, 0.58))
            path += f"L{near[0]} {near[1]}A{SIDE * 0.13} {SIDE * 0.13} 0 1 {int(knob)} {far[0]} {far[1]}"
        path += f"L{to_x} {to_y}"
    return path + "Z"


def piece(kind, index):
    column, row = index % COLUMNS, index // COLUMNS
    whole = place(scenes.show(*PUZZLES[kind]), MARGIN - 4, MARGIN - 22, 0.9)
    shape_of = outline(column, row)
    body = (f'<clipPath id="piece{index}"><path d="{shape_of}"/></clipPath><g clip-path="url(#piece{index})">{whole}</g>'
            + line(shape_of, "#FFFFFF", 3, 'opacity="0.55"'))
    return f'<g filter="url(#clay_small)">{body}</g>'


def board():
    ground = rounded(6, 6, 478, 328, 30, "{panel_edge}") + rounded(14, 14, 462, 312, 22, "{panel_deep}")
    slots = "".join(line(outline(index % COLUMNS, index // COLUMNS), "{timber}", 3, 'opacity="0.5"') for index in range(COLUMNS * ROWS))
    return shadow(clay(ground, "clay_small"), "shadow_small") + slots


def pictures():
    size = (2 * MARGIN + COLUMNS * SIDE, 2 * MARGIN + ROWS * SIDE)
    result = [Picture("Accomplishment/Accomplishment_Empty", size, board())]
    for kind in PUZZLES:
        result.append(Picture(f"Accomplishment/Accomplishment_{kind}_Empty", size, board()))
        pieces = [piece(kind, index) for index in range(COLUMNS * ROWS)]
        for index in range(COLUMNS * ROWS):
            number = f"{kind}{index + 1:02}"
            result.append(Picture(f"Accomplishment/Accomplishment_{number}", size, board() + "".join(pieces[:index + 1])))
            column, row = index % COLUMNS, index // COLUMNS
            room = 46  # for knobs and shadow
            view = (MARGIN + column * SIDE - room, MARGIN + row * SIDE - room, SIDE + 2 * room, SIDE + 2 * room)
            result.append(Picture(f"Accomplishment/Piece/Accomplishment_Piece_{number}", (256, 256), shadow(pieces[index], "shadow_small"), view=view))
    return result
