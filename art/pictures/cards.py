"""The characters on the cards of the first album, nine sets of nine. Each line describes a card: the colour of the
block, its face, its hat, the light behind it, and what it wears, holds and has beside it. The legendary cards are
the last of their sets."""
import functools

import bpy

import faces
import missions
import outfits as o
import scenery
import shapes
import toy
from toy import paint, place

RED, ORANGE, YELLOW, GREEN, BLUE, PURPLE, PINK = "FF4A55", "FF8B22", "FFCB1F", "47C93A", "27A4FF", "A45BFA", "FF7DB8"
TEAL, WHITE, BROWN, GOLD, COAL = "1FC7B8", "F4F1EA", "A9683A", "FFC21E", "4A4468"
HAND = (0.63, 0.47, 0.20)


def made(build):
    """Returns the objects that `build` adds to the scene."""
    if isinstance(build, str):
        return o.model(build)
    others = set(bpy.data.objects)
    build()
    return [thing for thing in bpy.data.objects if thing not in others]


def sized(build, high):
    """Scales a thing to a height and puts it on the origin."""
    things = made(build)
    corners = [vertex.co for thing in things if thing.type == "MESH" for vertex in thing.data.vertices]
    low, top = min(c.y for c in corners), max(c.y for c in corners)
    middle = (min(c.x for c in corners) + max(c.x for c in corners)) / 2
    scale = high / (top - low)
    return o.place_all(things, (-middle * scale, -low * scale, 0), scale=scale)


def friend(toys, colour, look, hat=None, wears=(), right=None, left=None, beside=()):
    """Builds a card's character. `right` and `left` are (thing, height, lean); `beside` holds (thing, height, x)."""
    parts = made(lambda: toys.figure(getattr(faces, look) if isinstance(look, str) else look, colour))
    hands = [part for part in parts if abs(part.location.x) > 0.3]
    for side, held in ((-1, left), (1, right)):
        hand = next(part for part in hands if part.location.x * side > 0)
        place(hand, turn=(0, 0, side * (88 if held else 38)))
        if not held:
            continue
        thing, high, lean = held
        grip = 0.28 * high
        o.place_all(o.place_all(sized(thing, high), (0, -grip, 0)), (side * HAND[0], HAND[1], HAND[2]), (0, 0, -side * lean))
    if hat:
        # The head's corners must not stick out of what covers it.
        size = 1.2 if hat in ("knight", "viking", "builder", "miner", "firefighter", "baseball-cap", "beanie", "propeller-cap") else 1.06
        o.place_all(o.model(f"hats/{hat}"), (0, missions.HEAD, 0), scale=size)
    for wear in wears:
        wear()
    for thing, high, x in beside:
        o.place_all(sized(thing, high), (x, 0, 0.52))


def dragon(skin, bone, spikes):
    return (lambda: o.wings(skin, bone), o.horns, lambda: o.crest(spikes))


def cards(toys):
    """Returns for each set its horizon, and its cards from the most common to the rarest."""
    t = toys
    coins = lambda: o.mound(lambda: made(t.coin), 16, 0.15, 0.74)
    gems = lambda: o.mound(lambda: made(t.gem), 7, 0.13, 0.62)
    hoard = lambda: (coins(), o.place_all(made(t.gem), (-0.36, 0.26, 0.16), (0, 0, 12), 0.13))
    return {
        "castle": (scenery.castle, {
            "merry-cook": ("green", YELLOW, "laugh", "chef", (), (o.spoon, 0.85, 10), None, [(o.pot, 0.36, -0.56)]),
            "rosy-gardener": ("teal", PINK, "smile", "straw-hat", (), (o.watering_can, 0.40, 0), (o.flower, 0.80, 12), []),
            "jolly-jester": ("blue", PINK, "laugh", "jester", (o.balls, lambda: o.collar("FFC02A")), None, None, []),
            "night-watch": ("night", TEAL, "worried", "beanie", (lambda: o.scarf(RED),), (o.lantern, 0.56, 0), (o.staff, 1.15, 4), []),
            "brave-knight": ("orange", BLUE, "smile", "knight", (), (o.sword, 1.0, 8), (o.shield, 0.66, 0), []),
            "good-king": ("teal", ORANGE, "smile", None, (o.crown, o.cape, o.collar, o.moustache), (o.sceptre, 1.05, 6), None, []),
            "ghost-in-socks": ("night", WHITE, "worried", None, (o.stars,), (o.candle, 0.55, 0), None, []),
            "old-wizard": ("purple", RED, "smile", "wizard", (o.beard, o.stars), (o.staff, 1.15, 10), None, []),
            "little-dragon": ("pink", GREEN, "laugh", None, (*dragon("FF9330", "F0641F", ORANGE), o.tail), None, None, [(hoard, 0.25, 0)]),
        }),
        "home": (scenery.houses, {
            "sleepy-head": ("night", BLUE, lambda: faces.asleep("o"), "winter-cap", (o.stars,), None, None, [(o.pillow, 0.34, -0.46)]),
            "tea-friend": ("green", ORANGE, "smile", "bow", (), (lambda: o.cup(BLUE), 0.46, 0), None, [("hats/cupcake", 0.40, -0.58)]),
            "busy-broom": ("orange", PURPLE, "effort", "headphones", (), (o.broom, 1.15, 12), None, []),
            "cake-baker": ("teal", PINK, "laugh", "chef", (), (o.rolling_pin, 0.80, 14), None, [("hats/birthday-cake", 0.50, -0.60)]),
            "cosy-knitter": ("green", RED, "smile", "beanie", (o.glasses, lambda: o.scarf(YELLOW)), None, None, [(o.yarn, 0.36, -0.58)]),
            "bath-captain": ("blue", YELLOW, "laugh", "captain", (), None, None, [("hats/duck", 0.42, -0.56)]),
            "roof-cat": ("night", COAL, "smile", "cat", (o.stars, lambda: o.tail(COAL, PINK)), (lambda: o.note(GOLD), 0.48, 8), None, []),
            "candle-fairy": ("purple", PINK, "smile", "halo", (lambda: o.feathers("FFE3F2", "FFFFFF"), o.stars), (o.candle, 0.60, 0), None, []),
            "honey-bear": ("gold", BROWN, "laugh", "bear", (), None, None, [(o.honey, 0.50, 0.52), (coins, 0.26, -0.30)]),
        }),
        "road": (scenery.hills, {
            "bus-driver": ("blue", YELLOW, "smile", "captain", (), (o.steering_wheel, 0.58, 0), None, []),
            "road-worker": ("teal", ORANGE, "effort", "builder", (), (o.shovel, 1.0, 8), None, [("hats/traffic-cone", 0.46, -0.60)]),
            "street-musician": ("orange", BLUE, "cheer", "cowboy", (), (lambda: o.note(RED), 0.50, 6), None, [(o.drumstick_drum, 0.36, -0.56)]),
            "rain-walker": ("blue", RED, "smile", "rain-hat", (), ("hats/umbrella", 0.72, 6), None, [("hats/duck", 0.34, -0.60)]),
            "hill-climber": ("green", RED, "effort", "winter-cap", (lambda: o.scarf(YELLOW),), (t.flag, 1.0, 6), None, [("stone", 0.26, -0.62)]),
            "fast-courier": ("purple", GREEN, "laugh", "baseball-cap", (), (t.gift, 0.52, 0), None, [(t.gift, 0.36, -0.60)]),
            "desert-rider": ("gold", TEAL, "smile", "turban", (lambda: o.cape(RED),), (o.magnifier, 0.80, 12), None, [("hats/cactus", 0.54, -0.60)]),
            "balloon-pilot": ("blue", ORANGE, "laugh", "propeller-cap", (o.glasses,), (t.balloons, 0.84, 4), None, []),
            "star-traveller": ("night", GREEN, "cheer", "ufo", (o.stars,), (o.rocket, 0.80, 8), None, [(gems, 0.30, -0.25)]),
        }),
        "market": (scenery.stalls, {
            "melon-seller": ("blue", GREEN, "laugh", "straw-hat", (), ("hats/melon", 0.44, 0), None, [("hats/pineapple", 0.48, -0.60)]),
            "donut-baker": ("teal", PINK, "smile", "chef", (), ("hats/donut", 0.34, 0), None, [("hats/donut", 0.26, -0.60)]),
            "flower-girl": ("green", PURPLE, "smile", "flower-wreath", (), (o.flower, 0.85, 8), (lambda: o.flower(YELLOW), 0.80, 8), []),
            "ice-cream-maker": ("pink", BLUE, "laugh", "ice-cream", (), ("kit/lolly", 0.70, 8), None, [("hats/ice-cream", 0.40, -0.60)]),
            "balloon-seller": ("orange", TEAL, "smile", "top-hat", (o.moustache,), (t.balloons, 0.90, 4), None, []),
            "burger-cook": ("green", RED, "cheer", "burger", (), (o.spoon, 0.85, 12), None, [("hats/burger", 0.38, -0.60)]),
            "carpet-trader": ("gold", PURPLE, "smile", "turban", (o.beard,), (o.orb, 0.48, 0), None, [(o.carpet, 0.10, 0)]),
            "toy-maker": ("blue", YELLOW, "laugh", "top-hat", (o.glasses, lambda: o.scarf(RED)), ("pinata", 0.44, 0), None, [(o.rocket, 0.52, -0.62)]),
            "lucky-cat": ("red", WHITE, "cheer", "cat", (lambda: o.collar(RED), lambda: o.tail(WHITE, GOLD)), (t.coin, 0.44, 0), None, [(coins, 0.23, -0.06)]),
        }),
        "mines": (scenery.cave, {
            "happy-digger": ("orange", BLUE, "laugh", "builder", (), (t.pickaxe, 0.90, 0), None, [("stone", 0.30, -0.60)]),
            "lamp-carrier": ("night", YELLOW, "smile", "miner", (), (o.lantern, 0.62, 0), None, []),
            "cart-driver": ("teal", RED, "cheer", "miner", (), (o.shovel, 0.95, 8), None, [("kit/wagon", 0.42, -0.54)]),
            "mushroom-cook": ("green", ORANGE, "smile", "mushroom", (), (o.spoon, 0.85, 10), None, [("kit/toadstool", 0.46, -0.60)]),
            "gem-finder": ("purple", GREEN, "laugh", "miner", (), (t.gem, 0.46, 0), None, [(gems, 0.22, -0.42)]),
            "rock-blaster": ("red", YELLOW, "effort", "firefighter", (), None, None, [("bomb", 0.46, -0.58), ("stone", 0.28, 0.60)]),
            "crystal-witch": ("night", PURPLE, "smile", "witch", (o.stars,), (o.orb, 0.52, 0), None, [("kit/crystal", 0.50, -0.62)]),
            "iron-smith": ("orange", TEAL, "effort", "viking", (lambda: o.beard("F28C3A"),), (o.hammer, 0.85, 10), None, []),
            "crystal-bat": ("teal", PURPLE, "laugh", "cat", (lambda: o.wings("7B3BE0", "5A24B4"),), None, None, [(gems, 0.24, 0)]),
        }),
        "party": (scenery.bunting, {
            "party-guest": ("blue", YELLOW, "laugh", "party", (), (lambda: t.balloon(RED), 0.62, 4), None, []),
            "cake-carrier": ("teal", RED, "smile", "party", (), ("hats/birthday-cake", 0.56, 0), None, []),
            "gift-giver": ("green", PINK, "cheer", "gift", (), (t.gift, 0.52, 0), None, [(t.gift, 0.34, -0.60)]),
            "fruit-dancer": ("orange", GREEN, "laugh", "pineapple", (lambda: o.collar(PINK),), (o.microphone, 0.66, 10), None, []),
            "drum-star": ("purple", ORANGE, "cheer", "headphones", (o.stars,), (lambda: o.note(YELLOW), 0.46, 8), None, [(o.drumstick_drum, 0.42, -0.54)]),
            "rainbow-singer": ("pink", BLUE, "laugh", "rainbow", (), (o.microphone, 0.70, 10), None, []),
            "firework-master": ("night", RED, "laugh", "top-hat", (o.stars, lambda: o.cape(BLUE)), (o.rocket, 0.74, 8), None, []),
            "balloon-artist": ("gold", PURPLE, "cheer", "balloons", (), (lambda: t.balloon(BLUE), 0.60, 4), (lambda: t.balloon("FF6FB8"), 0.56, 4), []),
            "party-unicorn": ("purple", WHITE, "laugh", "unicorn", (o.stars, lambda: o.tail(PINK, YELLOW)), None, None,
                              [(lambda: o.mound(lambda: made(t.heart), 9, 0.14, 0.70), 0.22, 0)]),
        }),
        "school": (scenery.spires, {
            "first-pupil": ("green", ORANGE, "smile", "propeller-cap", (), (o.book, 0.42, 0), None, []),
            "book-worm": ("orange", GREEN, "smile", "graduate", (o.glasses,), None, None, [(o.book, 0.36, -0.56)]),
            "frog-friend": ("pink", GREEN, "laugh", "frog", (), (t.magic_wand, 0.70, 0), None, [("pond", 0.10, -0.52)]),
            "potion-mixer": ("purple", YELLOW, "worried", "witch", (), (o.flask, 0.66, 6), None, [(lambda: o.pot("4A4468"), 0.38, -0.56)]),
            "star-reader": ("night", PINK, "smile", "star-feelers", (o.stars,), (o.telescope, 0.62, 0), None, []),
            "broom-flyer": ("teal", RED, "cheer", "witch", (lambda: o.cape(PURPLE),), (o.broom, 1.15, 22), None, []),
            "headmaster": ("red", BLUE, "smile", "graduate", (lambda: o.beard(), o.glasses), (t.magic_wand, 0.72, 0), None, []),
            "moon-mage": ("night", TEAL, "smile", "wizard", (lambda: o.cape(BLUE), o.stars), (lambda: o.staff("8FE3FF", "6E4BD0", "ball"), 1.15, 8), None, []),
            "little-phoenix": ("gold", RED, "laugh", "sprout", (lambda: o.feathers("FF7A2E", "FFC21E"), lambda: o.crest("FFC21E")), None, None,
                               [(lambda: o.mound(lambda: made(t.star), 9, 0.15, 0.70), 0.22, 0)]),
        }),
        "race": (scenery.grandstand, {
            "flag-waver": ("green", YELLOW, "smile", "baseball-cap", (), (t.flag, 0.95, 8), None, []),
            "loud-fan": ("blue", RED, "cheer", "beanie", (lambda: o.scarf(WHITE),), ("kit/horn", 0.48, 0), None, []),
            "pit-mechanic": ("orange", TEAL, "effort", "builder", (), (o.wrench, 0.85, 8), None, [(o.tyre, 0.44, -0.60)]),
            "time-keeper": ("teal", ORANGE, "smile", "top-hat", (o.moustache,), (t.clock, 0.52, 0), None, []),
            "speedy-racer": ("gold", BLUE, "smile", None, (lambda: o.helmet(RED),), (o.steering_wheel, 0.56, 0), None, []),
            "proud-winner": ("purple", GREEN, "laugh", "flower-wreath", (), (t.trophy, 0.66, 0), None, []),
            "rocket-racer": ("night", PINK, "effort", None, (lambda: o.helmet(PURPLE), o.stars), (o.rocket, 0.78, 20), None, []),
            "wave-rider": ("teal", YELLOW, "cheer", "shark", (), (o.surfboard, 1.15, 8), None, []),
            "golden-hare": ("red", GOLD, "laugh", "bunny", (lambda: o.scarf(RED),), (t.trophy, 0.62, 0), None, [(coins, 0.22, -0.10)]),
        }),
        "treasure": (scenery.palms, {
            "beach-digger": ("blue", ORANGE, "smile", "straw-hat", (), (o.shovel, 0.95, 8), None, [("kit/shell", 0.30, -0.60)]),
            "nut-climber": ("green", BROWN, "laugh", "acorn", (), ("hats/acorn", 0.38, 0), None, [("kit/palm", 0.70, -0.66)]),
            "map-reader": ("teal", RED, "smile", "cowboy", (), (o.scroll, 0.44, 0), None, []),
            "shell-finder": ("orange", PINK, "laugh", "sombrero", (), ("kit/shell", 0.44, 0), None, [("kit/coral", 0.40, -0.60)]),
            "ships-captain": ("blue", WHITE, "smile", "captain", (lambda: o.beard("F2F5FF"),), (o.ship_wheel, 0.66, 0), None, []),
            "key-keeper": ("purple", YELLOW, "smile", "sombrero", (), (t.key, 0.66, 0), None, [(t.lock, 0.40, -0.60)]),
            "pirate-queen": ("red", PURPLE, "laugh", "pirate", (), (o.sword, 1.0, 10), None, [(t.chest, 0.42, -0.58)]),
            "golden-sultan": ("night", GOLD, "smile", "turban", (o.moustache, lambda: o.cape(TEAL)), (t.gem, 0.44, 0), None, [(gems, 0.22, -0.45)]),
            "sea-dragon": ("blue", TEAL, "laugh", None, (*dragon("3B7FE8", "2558C4", BLUE), lambda: o.tail(TEAL, BLUE)), None, None, [(hoard, 0.25, 0)]),
        }),
    }


def star_chest(toys):
    """An open chest full of stars, into which duplicate cards are converted."""
    wood, dark, gold = "D9803A", "8A4A1E", "FFBE1E"
    paint(place(toy.soft_box((2.0, 0.86, 1.26), 0.09, 5), (0, -0.43, 0)), wood, 0.5)
    paint(place(toy.soft_box((1.84, 0.1, 1.1), 0.04, 3), (0, 0.0, 0)), dark, 0.3)
    for y in (0.02, -0.82):
        rim = toy.plate([shapes.rectangle(2.10, 1.36, 0.08), shapes.rectangle(1.80, 1.06, 0.04)], 0.17, 0.05, 4)
        paint(place(rim, (0, y, 0), (90, 0, 0)), gold, 0.9)
    lid = [(-0.63, 0), *toy.arc((0, 0.04), 0.63, 180, 0, 40)[1:-1], (0.63, 0)]
    parts = [(lid, 2.0, 0, wood), *[([(x * 1.08, y * 1.08) for x, y in lid], 0.25, x, gold) for x in (-0.78, 0.78)]]
    for outline, wide, x, colour in parts:
        piece = place(place(toy.plate(toy.rounded(outline, 0.04, 2), wide, 0.06, 5), turn=(0, 90, 0)), (x, 0, 0.63))
        paint(place(piece, (0, 0.06, -0.66), (-72, 0, 0)), colour, 0.6)
    for x in (-0.78, 0.78):
        paint(place(toy.soft_box((0.25, 0.92, 1.36), 0.06, 5), (x, -0.44, 0)), gold, 0.9)
    paint(place(toy.soft_box((0.50, 0.50, 0.18), 0.08, 6), (0, -0.14, 0.68)), "FFD94A", 0.9)
    paint(place(shapes.puffy_star(0.17, 0.06), (0, -0.14, 0.79)), RED, 0.9)
    for i, (x, y, z, size) in enumerate(((-0.62, 0.16, 0.30, 0.30), (0.0, 0.18, 0.38, 0.32), (0.62, 0.15, 0.30, 0.30), (-0.34, 0.34, 0.02, 0.32), (0.36, 0.36, 0.02, 0.32),
                                         (0.0, 0.56, -0.06, 0.34))):
        paint(place(shapes.puffy_star(size, size * 0.36), (x, y, z), (-14, 0, 17 * (i % 3 - 1))), "FFC62A", 0.9)


def pictures(toys):
    made_ = {"star-chest": (functools.partial(star_chest, toys), {"pitch": 20, "side": 18, "size": 256, "samples": 64})}
    import wonders  # here, because it imports this module
    for horizon, friends in (*cards(toys).values(), *wonders.cards(toys).values()):
        for name, (light, colour, look, hat, wears, right, left, beside) in friends.items():
            build = functools.partial(friend, toys, colour, look, hat, wears, right, left, beside)
            made_[f"cards/{name}"] = (build, {"size": 336, "samples": 8, "pitch": 8, "side": 10, "window": (2.26, 0.82),
                                              "finish": functools.partial(scenery.behind, colours=light, horizon=horizon)})
    return made_
