namespace Pexil.Alphabet;

/// <summary>The pictured characters. Stored by name and by number, so the odd names stay.</summary>
public enum CharacterType
{
    Shark = 1, Butterfly, Helicopter, Lorry, Dinosaur, Raccoon, Hedgehog, Bug, Rabbit, Turkey,
    Yogi = 11, Cat, Frog, Car, Rhino, Lamb, Train, Rocket, Pig, Cloud,
    Snail = 21, Owl, Hamster, Flower, Turtle, Bee, Dog, Crane, Mouth, Moose,
    Excavator = 31, Yula, Yacht, Airplane, Caterpillar, Cow, Giraffe, Hen, Indian, Jellyfish,
    Kitten = 41, Ladybug, Nest, QueenBee, Ufo, Van, Whale, XRayFish, Zebra, Apple,
    Bird = 51, Bull, Clown, Elephant, Fan, Jaguar, Ostrich, Parrot, Sun, Xylophone,
    Bear = 61, Cheese, Dolphin, Donkey, Dragonfly, Duck, Football, Fox, Hamburger, Iron,
    Koala = 71, Lion, Lobster, Moon, Mushroom, Ninepins, Picture, Strawberry, Umbrella, Unicorn,

    // The first letter of 91 is the Cyrillic С.
    WaterLily = 81, Windsurf, Chicken, Wagon, Iguana, Sloth, Deer, Track, Snake, Flamingo,
    Сhinchilla = 91, Cabinboy, Rat,
}
