"""What buttons, cards and panels say: short, of wood and paper, in one key with the menus' music (F)."""
import numpy as np

from kit.finish import sound
from kit.notes import lead
from kit.things import paper, pop, swoosh, tune, wood
from kit.wave import room, together

F5, A5, C6, F6 = 698.5, 880.0, 1046.5, 1396.9


def small_room(dry):
    return room(dry, 0.25, 0.12).mean(axis=1)


@sound(level=-21, quality=2)
def button_press():
    return small_room(together(wood(F5, 0.02), 0.7 * pop(380, 760, 0.05)))


@sound(level=-21, quality=2)
def button_back():
    return small_room(together(wood(F5 * 0.75, 0.02), 0.7 * pop(640, 320, 0.06)))


@sound(level=-20, quality=2)
def card_press():
    return small_room(together(paper(np.random.default_rng(1)), (0.05, 0.8 * wood(C6 / 2, 0.015))))


@sound(level=-20, quality=2)
def hub_positive():
    return small_room(together(wood(F5, 0.035), (0.08, wood(C6, 0.045))))


@sound(level=-20, quality=2)
def hub_negative():
    return small_room(together(wood(A5, 0.035), (0.08, wood(F5 * 0.75, 0.045))))


@sound(level=-21, quality=2)
def hub_invalid():
    return small_room(together(wood(233, 0.03, 0.3), (0.11, wood(220, 0.035, 0.3))))


@sound(level=-22, quality=2)
def hub_on():
    return small_room(together(0.6 * pop(420, 900, 0.06), (0.03, wood(C6, 0.02))))


@sound(level=-22, quality=2)
def hub_off():
    return small_room(together(0.6 * pop(900, 420, 0.06), (0.03, wood(F5, 0.02))))


@sound(level=-23, quality=2)
def hub_carousel():
    random = np.random.default_rng(2)
    return small_room(together(swoosh(random, 0.16, (0, 900), (1, 2200)), (0.09, 0.5 * wood(A5, 0.012))))


@sound(level=-20, quality=2)
def hub_chime():
    return tune(
        150,
        "F",
        "1",
        lead("glockenspiel", "3:.5 5 1':3"),
        lead("marimba", "1:.5 3 5:3", octave=4, volume=66),
        tail=1.5,
    ).mean(axis=1)


@sound(level=-20, quality=2)
def pop_up():
    return small_room(together(pop(260, 900, 0.1), (0.07, 0.6 * wood(C6, 0.04)), (0.12, 0.6 * wood(F6, 0.05))))


@sound(level=-20, quality=2)
def player_box():
    random = np.random.default_rng(3)
    return small_room(
        together(
            0.7 * swoosh(random, 0.2, (0, 500), (1, 1800)), (0.14, pop(300, 700, 0.08)), (0.2, 0.7 * wood(A5, 0.04))
        )
    )


@sound(level=-22, quality=2)
def swoosh_in():
    return room(swoosh(np.random.default_rng(4), 0.34, (0, 350), (0.6, 1500), (1, 1100)), 0.3, 0.1).mean(axis=1)


@sound(level=-22, quality=2)
def swoosh_out():
    return room(swoosh(np.random.default_rng(5), 0.34, (0, 1500), (1, 380), peak=0.3), 0.3, 0.1).mean(axis=1)


@sound(level=-21, quality=2)
def menu_swoosh():
    air = swoosh(np.random.default_rng(6), 0.45, (0, 300), (0.6, 1900), (1, 900))
    return small_room(
        together(
            0.8 * air, (0.24, 0.35 * wood(F5, 0.04)), (0.29, 0.35 * wood(A5, 0.04)), (0.34, 0.35 * wood(C6, 0.05))
        )
    )
