"""What every model script builds with: painted shapes, a tree of named parts, and the .glb writer."""
from .colour import colour, mix
from .model import Node, near_and_far, save, save_all
from .shape import Shape, ball, box, digits, disc, heart, join, lathe, loft, prism, rounded, sheet, star, tube
from .detail import coarse, near
