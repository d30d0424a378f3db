using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Ui;

/// <summary>One of the people of the harbour town, whose sayings the player finds out.</summary>
public sealed record Townsperson(string Name, Color Color)
{
    /// <summary>Each has a colour that stands out on a card.</summary>
    public static IReadOnlyList<Townsperson> All { get; } =
    [
        new("Clockmaker", Color.Hex("A67C1E")),
        new("Gardener", Color.Hex("5B8F4E")),
        new("Ferryman", Color.Hex("3F7FAE")),
        new("Baker", Color.Hex("C06A24")),
        new("Astronomer", Color.Hex("5A5FA8")),
        new("Librarian", Color.Hex("9A5089")),
        new("Lighthouse Keeper", Color.Hex("CC4A42")),
        new("Tailor", Color.Hex("2C8A80")),
        new("Postman", Color.Hex("7A5C43")),
        new("Widow", Color.Hex("6A6385")),
        new("Apprentice", Color.Hex("3F8CA3")),
        new("Mayor", Color.Hex("9A3A45")),
    ];

    /// <summary>A scene with some of their trade, to be cut to any shape.</summary>
    public Sprite? Portrait => Resources.Load<Sprite>(Name.ToLowerInvariant().Replace(' ', '-'));

    /// <summary>By how a saying names its author: "The Clockmaker".</summary>
    public static Townsperson? Find(string author) => All.FirstOrDefault(person => author.EndsWith(person.Name, StringComparison.OrdinalIgnoreCase));
}
