using Zarnock.Engine;

namespace Zarnock.Game.Ui;

public static partial class Kit
{
    /// <summary>The ground of every screen.</summary>
    public static readonly Color Paper = Color.Hex("F5F0E6");
    /// <summary>Cards, keys and pills.</summary>
    public static readonly Color CardColor = Color.Hex("FFFDF8");
    public static readonly Color Ink = Color.Hex("22304A"), SoftInk = Color.Hex("596277");

    /// <summary>"Go on": the main button, a letter just typed.</summary>
    public static readonly Color Teal = Color.Hex("2A756E"), TealEdge = Color.Hex("225E59"), PaleTeal = Color.Hex("E3EFEC");
    /// <summary>Rewards and offers. On gold stands ink; words in gold itself are darker than it.</summary>
    public static readonly Color Gold = Color.Hex("E3A93B"), GoldEdge = Color.Hex("B98220"), GoldInk = Color.Hex("8A5E14");
    /// <summary>Mistakes and lives, and words about them.</summary>
    public static readonly Color Coral = Color.Hex("D8574A"), CoralInk = Color.Hex("B83A2E");
    /// <summary>Events, locks and gifts.</summary>
    public static readonly Color Plum = Color.Hex("6E5A9E"), PlumEdge = Color.Hex("4E3F74");
    public static readonly Color Blue = Color.Hex("7FA8C9"), BlueEdge = Color.Hex("5B87AA");
    /// <summary>The same for what white words stand on.</summary>
    public static readonly Color DeepBlue = Color.Hex("4A779B"), DeepBlueEdge = Color.Hex("355A78");

    /// <summary>The selected cell, and cells of the same number.</summary>
    public static readonly Color Sky = Color.Hex("CFE3EC"), PaleSky = Color.Hex("E6F0F4");

    public static readonly Color Line = Color.Hex("CFC6B4"), Track = Color.Hex("E8E0D0");
    /// <summary>The edge of paper things, and a switch that is off.</summary>
    public static readonly Color PaperEdge = Color.Hex("DAD1BF");
    /// <summary>What can't be pressed now, and its text.</summary>
    public static readonly Color Idle = Color.Hex("E4DCCB"), IdleText = Color.Hex("A89F8B");
    /// <summary>Words in the place of others that are still to come: the hint in an empty field, the name of a page that is closed.</summary>
    public static readonly Color PaleInk = Color.Hex("756D5E");

    /// <summary>What the keys stand on, and keys whose letters are used up.</summary>
    public static readonly Color KeyboardGround = Color.Hex("EAE2D2"), UsedUp = Color.Hex("EFE8DA"), UsedUpText = Color.Hex("B9B09D");

    /// <summary>How well the pieces of a hidden picture cover it: one sees that there is one, and can still read what stands on them.</summary>
    public const float Veil = 0.86f;
}
