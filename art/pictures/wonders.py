"""The characters of the second album, described as in `cards`."""
import outfits as o
import scenery
import toy
from cards import BLUE, BROWN, COAL, GOLD, GREEN, ORANGE, PINK, PURPLE, RED, TEAL, WHITE, YELLOW, dragon, made
from toy import paint, place

ICE, STEEL, PALE = "9FE4FF", "B9C6DA", "D9CCF5"


def snowball():
    return [paint(place(o.ball(0.20, 5), (0, 0.1, 0)), "F4FAFF", 0.2)]


def kite():
    sail = toy.rounded([(0, 0.62), (-0.28, 0.24), (0, -0.22), (0.28, 0.24)], 0.03, 4)
    cross = [o.hose([(0, -0.2, 0.04), (0, 0.2, 0.04), (0, 0.58, 0.04)], 0.018), o.hose([(-0.25, 0.24, 0.04), (0, 0.24, 0.04), (0.25, 0.24, 0.04)], 0.018)]
    return [paint(o.plate(sail, 0.05, 0.02, 3), RED, 0.7), *[paint(bar, GOLD, 0.7) for bar in cross],
            paint(o.hose([(0, -0.20, 0), (0.10, -0.32, 0), (0, -0.46, 0)], 0.016), BLUE, 0.5)]


def cards(toys):
    t = toys
    coins = lambda: o.mound(lambda: made(t.coin), 16, 0.15, 0.74)
    gems = lambda: o.mound(lambda: made(t.gem), 7, 0.13, 0.62)
    stars = lambda: o.mound(lambda: made(t.star), 9, 0.15, 0.70)
    snow = lambda: o.mound(snowball, 9, 0.42, 0.62)
    return {
        "snow": (scenery.firs, {
            "snowball-thrower": ("blue", RED, "laugh", "beanie", (lambda: o.scarf(YELLOW),), (snowball, 0.34, 0), None, [("kit/snowman", 0.62, -0.62)]),
            "tree-trimmer": ("teal", GREEN, "smile", "winter-cap", (), (t.star, 0.44, 0), None, [("kit/fir", 0.78, -0.62)]),
            "cocoa-lover": ("orange", BROWN, "smile", "beanie", (lambda: o.scarf(TEAL),), (lambda: o.cup(RED), 0.46, 0), None, [("kit/cane", 0.50, -0.60)]),
            "snow-shoveller": ("purple", ORANGE, "effort", "winter-cap", (lambda: o.scarf(BLUE),), (o.shovel, 1.0, 8), None, [(snow, 0.30, -0.30)]),
            "sleigh-runner": ("green", BROWN, "laugh", "reindeer", (lambda: o.scarf(RED),), (t.gift, 0.50, 0), None, [(t.gift, 0.36, -0.60)]),
            "carol-singer": ("night", BLUE, "cheer", "winter-cap", (o.stars,), (o.lantern, 0.58, 0), None, [(lambda: o.note(GOLD), 0.44, -0.62)]),
            "ice-queen": ("teal", WHITE, "smile", None, (o.crown, lambda: o.cape(BLUE), o.stars), (lambda: o.staff(ICE, "DFF4FF"), 1.15, 8), None, [("kit/crystal", 0.50, -0.64)]),
            "snow-owl": ("night", WHITE, "smile", "graduate", (lambda: o.feathers("FFFFFF", "CFE0FF"), o.glasses), (o.book, 0.40, 0), None, []),
            "frost-dragon": ("blue", ICE, "laugh", None, (*dragon("E6F6FF", "8FC8FF", WHITE), lambda: o.tail(ICE, WHITE)), None, None, [(gems, 0.24, 0)]),
        }),
        "garden": (scenery.hills, {
            "seed-sower": ("green", BROWN, "smile", "straw-hat", (), (o.shovel, 0.95, 8), None, [(lambda: o.flower(PINK), 0.44, -0.60)]),
            "sun-gazer": ("blue", YELLOW, "laugh", "sunflower", (), (lambda: o.flower(YELLOW), 0.85, 8), None, []),
            "berry-picker": ("teal", RED, "laugh", "strawberry", (), ("hats/strawberry", 0.44, 0), None, [("hats/strawberry", 0.34, -0.60)]),
            "puddle-jumper": ("purple", GREEN, "cheer", "rain-hat", (), ("hats/umbrella", 0.72, 6), None, [("pond", 0.10, -0.50)]),
            "bee-friend": ("green", ORANGE, "smile", "bee", (), (lambda: o.flower(PINK), 0.82, 8), None, [(lambda: o.model("kit/hive", GOLD), 0.50, -0.62)]),
            "cabbage-guard": ("orange", TEAL, "effort", "sprout", (), (o.broom, 1.10, 10), None, [("bush", 0.40, -0.60)]),
            "rose-knight": ("pink", BLUE, "smile", "knight", (), (lambda: o.flower(RED), 0.90, 8), (lambda: o.shield(PINK), 0.62, 0), []),
            "garden-fairy": ("green", PINK, "smile", "flower-wreath", (lambda: o.feathers("D8FFE0", "FFFFFF"), o.stars), (t.magic_wand, 0.70, 0), None, []),
            "spring-fawn": ("pink", "E8A25C", "laugh", "reindeer", (lambda: o.collar(GREEN), lambda: o.tail("E8A25C", WHITE)), None, None,
                            [(lambda: o.mound(lambda: made("hats/strawberry"), 7, 0.30, 0.66), 0.26, 0)]),
        }),
        "sky": (scenery.clouds, {
            "kite-flyer": ("blue", ORANGE, "laugh", "baseball-cap", (), (kite, 0.95, 14), None, []),
            "cloud-counter": ("teal", WHITE, "smile", "propeller-cap", (), (o.magnifier, 0.78, 10), None, [("cloud", 0.30, -0.58)]),
            "rain-maker": ("purple", BLUE, "smile", "rain-hat", (), (o.watering_can, 0.42, 0), None, [("cloud", 0.30, -0.58)]),
            "paper-pilot": ("green", YELLOW, "cheer", "paper-boat", (lambda: o.scarf(RED),), ("hats/paper-boat", 0.36, 0), None, []),
            "wind-miller": ("orange", GREEN, "laugh", "beanie", (), (o.rolling_pin, 0.78, 10), None, [("mill", 0.86, -0.64)]),
            "storm-drummer": ("night", PURPLE, "effort", "viking", (), (o.hammer, 0.85, 10), None, [(lambda: o.drumstick_drum(BLUE), 0.40, -0.56)]),
            "sun-keeper": ("gold", ORANGE, "smile", None, (o.crown, lambda: o.cape(YELLOW)), (o.staff, 1.15, 8), None, []),
            "star-catcher": ("night", GREEN, "laugh", "star-feelers", (o.stars,), (t.star, 0.50, 0), None, [(t.star, 0.34, -0.60)]),
            "thunder-bird": ("purple", BLUE, "laugh", None, (lambda: o.feathers("FFD94A", "3B7FE8"), lambda: o.crest("FFD94A")), None, None, [(stars, 0.22, 0)]),
        }),
        "sweets": (scenery.stalls, {
            "lolly-licker": ("pink", GREEN, "laugh", "party", (), ("kit/lolly", 0.72, 8), None, [("kit/lolly", 0.50, -0.60)]),
            "cupcake-fan": ("teal", PURPLE, "smile", "cupcake", (), ("hats/cupcake", 0.44, 0), None, [("hats/cupcake", 0.32, -0.60)]),
            "egg-cook": ("orange", BLUE, "cheer", "fried-egg", (), (o.spoon, 0.85, 10), None, [(lambda: o.pot(RED), 0.36, -0.56)]),
            "cane-dancer": ("green", WHITE, "laugh", "top-hat", (lambda: o.scarf(RED),), ("kit/cane", 0.86, 10), None, []),
            "honey-taster": ("gold", YELLOW, "laugh", "bee", (), (o.honey, 0.46, 0), None, [(o.honey, 0.38, -0.60)]),
            "waffle-knight": ("red", ORANGE, "smile", "knight", (), (o.rolling_pin, 0.82, 8), (lambda: o.shield("C9803C"), 0.62, 0), []),
            "sugar-witch": ("purple", PINK, "smile", "witch", (o.stars,), ("kit/lolly", 0.72, 8), None, [(lambda: o.pot("FF7DB8"), 0.38, -0.56)]),
            "cocoa-king": ("teal", BROWN, "smile", None, (o.crown, lambda: o.cape(RED), o.moustache), (o.sceptre, 1.05, 6), None, [("hats/donut", 0.28, -0.60)]),
            "cake-bunny": ("pink", WHITE, "laugh", "bunny", (lambda: o.collar(PINK),), ("hats/birthday-cake", 0.52, 0), None,
                           [(lambda: o.mound(lambda: made("hats/cupcake"), 6, 0.34, 0.62), 0.28, -0.14)]),
        }),
        "sea": (scenery.reef, {
            "shark-fan": ("blue", TEAL, "laugh", "shark", (), ("kit/ball", 0.44, 0), None, [("kit/shell", 0.30, -0.60)]),
            "paddle-friend": ("teal", ORANGE, "smile", "paper-boat", (), ("kit/shell", 0.42, 0), None, [("kit/boat", 0.44, -0.58)]),
            "ship-builder": ("orange", BLUE, "effort", "builder", (), (o.hammer, 0.85, 10), None, [("kit/ship", 0.66, -0.62)]),
            "pearl-diver": ("green", PINK, "smile", "duck", (o.glasses,), ("kit/shell", 0.46, 0), None, [("kit/coral", 0.42, -0.60)]),
            "light-keeper": ("night", YELLOW, "smile", "captain", (lambda: o.beard(),), (o.lantern, 0.62, 0), None, [("stone", 0.28, -0.60)]),
            "wreck-finder": ("purple", GREEN, "cheer", "miner", (o.glasses,), (t.key, 0.62, 0), None, [(t.chest, 0.42, -0.58)]),
            "sea-witch": ("teal", PURPLE, "smile", "witch", (), (lambda: o.orb("7BF0C8"), 0.52, 0), None, [("kit/coral", 0.50, -0.62)]),
            "tide-king": ("gold", TEAL, "smile", None, (o.crown, lambda: o.beard("DFF4FF"), lambda: o.tail(TEAL, BLUE)), (lambda: o.staff(BLUE, GOLD, "ball"), 1.15, 6), None, []),
            "little-narwhal": ("blue", "7FC4FF", "laugh", "unicorn", (lambda: o.tail("7FC4FF", WHITE),), None, None,
                               [(lambda: o.mound(lambda: made("kit/shell"), 7, 0.30, 0.66), 0.24, 0)]),
        }),
        "toys": (scenery.houses, {
            "ball-player": ("green", RED, "laugh", "baseball-cap", (), ("kit/ball", 0.46, 0), None, []),
            "block-builder": ("blue", YELLOW, "smile", "builder", (), ("kit/cube", 0.38, 0), None, [("kit/cube", 0.34, -0.60)]),
            "train-driver": ("teal", GREEN, "cheer", "captain", (lambda: o.scarf(RED),), ("kit/horn", 0.48, 0), None, [("kit/engine", 0.52, -0.58)]),
            "doll-doctor": ("pink", WHITE, "smile", "bow", (o.glasses,), (o.magnifier, 0.78, 10), None, [("pinata", 0.42, -0.60)]),
            "clock-winder": ("purple", ORANGE, "smile", "top-hat", (o.glasses,), (t.key, 0.64, 0), None, [(t.clock, 0.46, -0.60)]),
            "tin-soldier": ("orange", RED, "smile", "top-hat", (lambda: o.collar(GOLD),), (o.sword, 0.96, 6), None, [(lambda: o.drumstick_drum(BLUE), 0.38, -0.56)]),
            "wind-up-robot": ("teal", STEEL, "smile", "propeller-cap", (), (o.wrench, 0.82, 8), None, [("kit/gear", 0.42, -0.60)]),
            "teddy-mage": ("night", BROWN, "laugh", "bear", (lambda: o.cape(PURPLE), o.stars), (t.magic_wand, 0.72, 0), None, []),
            "toy-dragon": ("gold", RED, "laugh", None, (*dragon(YELLOW, ORANGE, GREEN), lambda: o.tail(RED, YELLOW)), None, None,
                           [(lambda: o.mound(lambda: made("kit/cube"), 7, 0.26, 0.66), 0.24, 0)]),
        }),
        "spooks": (scenery.castle, {
            "pumpkin-head": ("purple", ORANGE, "laugh", "pumpkin", (), ("hats/pumpkin", 0.42, 0), None, [("hats/pumpkin", 0.34, -0.60)]),
            "candle-carrier": ("night", YELLOW, "worried", "beanie", (), (o.candle, 0.60, 0), None, []),
            "sweet-hunter": ("orange", GREEN, "cheer", "witch", (), ("kit/lolly", 0.68, 8), None, [("kit/gourd", 0.40, -0.60)]),
            "web-knitter": ("night", PURPLE, "smile", "headphones", (o.glasses,), None, None, [(o.yarn, 0.38, -0.58)]),
            "night-gardener": ("teal", COAL, "smile", "mushroom", (), (o.lantern, 0.58, 0), None, [("kit/toadstool", 0.46, -0.60)]),
            "midnight-drummer": ("purple", WHITE, "cheer", "pirate", (), (lambda: o.note(PURPLE), 0.48, 8), None, [(lambda: o.drumstick_drum(PURPLE), 0.40, -0.56)]),
            "polite-vampire": ("red", PALE, "smile", "top-hat", (lambda: o.cape(RED), lambda: o.collar(COAL)), (lambda: o.cup(RED), 0.46, 0), None, []),
            "moon-wolf": ("night", "8FA0C8", "laugh", "cat", (o.stars, lambda: o.collar(WHITE), lambda: o.tail("8FA0C8", WHITE)), None, None, [("stone", 0.28, -0.60)]),
            "golden-ghost": ("gold", "FFF0B0", "laugh", None, (o.halo, o.stars, lambda: o.feathers("FFF7DA", GOLD)), (o.candle, 0.60, 0), None, [(coins, 0.22, -0.14)]),
        }),
        "space": (scenery.planets, {
            "moon-walker": ("night", WHITE, "laugh", None, (lambda: o.helmet(BLUE),), (t.flag, 0.95, 8), None, [("stone", 0.30, -0.60)]),
            "planet-fan": ("purple", ORANGE, "smile", "planet", (o.stars,), (o.telescope, 0.62, 0), None, []),
            "little-alien": ("teal", GREEN, "laugh", "star-feelers", (), ("hats/ufo", 0.36, 0), None, [("kit/crystal", 0.44, -0.62)]),
            "comet-chaser": ("blue", YELLOW, "cheer", "propeller-cap", (o.stars,), (t.star, 0.50, 0), None, []),
            "space-gardener": ("night", PINK, "smile", "sprout", (), (o.watering_can, 0.42, 0), None, [("hats/cactus", 0.50, -0.60)]),
            "robot-pilot": ("orange", STEEL, "smile", None, (lambda: o.helmet(ORANGE),), (o.steering_wheel, 0.56, 0), None, [("kit/gear", 0.40, -0.60)]),
            "star-queen": ("night", PURPLE, "smile", None, (o.crown, lambda: o.cape(PINK), o.stars), (o.staff, 1.15, 8), None, []),
            "ufo-captain": ("purple", TEAL, "laugh", "ufo", (lambda: o.cape(BLUE),), (lambda: o.orb("9DFF8A"), 0.52, 0), None, []),
            "comet-cat": ("night", GOLD, "cheer", "cat", (o.stars, lambda: o.scarf(RED), lambda: o.tail(GOLD, RED)), (o.rocket, 0.78, 8), None, [(stars, 0.22, -0.12)]),
        }),
        "feast": (scenery.bunting, {
            "melon-carver": ("green", RED, "laugh", "melon", (), ("hats/melon", 0.44, 0), None, [("hats/melon", 0.34, -0.60)]),
            "corn-carrier": ("blue", YELLOW, "smile", "straw-hat", (), ("kit/sheaf", 0.62, 0), None, [("kit/sheaf", 0.50, -0.62)]),
            "fruit-juggler": ("teal", PURPLE, "cheer", "pineapple", (o.balls,), None, None, []),
            "cactus-hugger": ("orange", GREEN, "laugh", "cactus", (), ("hats/cactus", 0.54, 0), None, []),
            "table-singer": ("pink", ORANGE, "cheer", "flower-wreath", (), (o.microphone, 0.70, 10), None, [("hats/birthday-cake", 0.46, -0.60)]),
            "lampion-lighter": ("night", RED, "smile", "turban", (), ("kit/lampion", 0.58, 0), None, [("kit/lampion", 0.42, -0.60)]),
            "kind-mayor": ("red", BLUE, "smile", "top-hat", (o.moustache, lambda: o.collar(GOLD)), (o.scroll, 0.44, 0), None, []),
            "dance-master": ("purple", TEAL, "laugh", "sombrero", (lambda: o.cape(RED),), (lambda: o.note(GOLD), 0.50, 8), None, []),
            "golden-rooster": ("red", GOLD, "cheer", None, (lambda: o.feathers("FF7A2E", "FFC21E"), lambda: o.crest(RED), lambda: o.tail(GOLD, RED)), (t.trophy, 0.62, 0), None,
                               [(coins, 0.22, -0.10)]),
        }),
    }
