"""How finely shapes are built. A model is built twice where a simpler far-away version is worth its file."""
_coarse = False


def coarse():
    return _coarse


class Far:
    """Inside `with Far():` edges stay sharp, round things have fewer sides, and `near` parts are left out."""

    def __enter__(self):
        global _coarse
        _coarse = True

    def __exit__(self, *_):
        global _coarse
        _coarse = False


def near(make):
    """A part that is too small to see from afar: `near(lambda: box(...))` is empty in the far version."""
    from .shape import Shape

    return Shape() if _coarse else make()
