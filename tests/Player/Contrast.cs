using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Player;

/// <summary>How well one colour can be told from another: from 1 for the same to 21 for black and white.</summary>
public static class Contrast
{
    /// <summary>What words need, also for tired eyes.</summary>
    public const float Readable = 4.5f;

    public static float Of(Color one, Color other)
    {
        var (a, b) = (Light(one), Light(other));
        return (Math.Max(a, b) + 0.05f) / (Math.Min(a, b) + 0.05f);
    }

    /// <summary>The words of a screen that can't be read where they stand, as far as that is plain from how it was built.</summary>
    public static IEnumerable<string> FindFaults(Node screen) =>
        from text in screen.FindAllBelow<Glyphora>(inactive: true)
        where text.Color.A > 0.5f && text.Color != Kit.IdleText && text.Color != Kit.UsedUpText
        let ground = GroundOf(text.Node, screen)
        where ground is { A: > 0.95f }
        let contrast = Of(Over(text.Color, ground.Value), ground.Value)
        where contrast < Readable
        select $"{contrast:0.0} {Hex(text.Color)} on {Hex(ground.Value)}: \"{text.Text}\" in {Path(text.Node, screen)}";

    /// <summary>
    /// What is drawn below a node and fills its place: those around it, and whatever these have drawn before. Null below a picture, and below pure white,
    /// which stands for a colour that is told later.
    /// </summary>
    static Color? GroundOf(Node node, Node screen)
    {
        var ground = Color.Clear;
        for (; node != screen && node.Parent is { } parent; node = parent)
        {
            foreach (var before in parent.Children.TakeWhile(child => child != node).Reverse().Where(child => child.ActiveSelf && Covers(child.Rect, node.Rect)).Append(parent))
            {
                if (before != parent && before.GetComponent<CanvasGroup>() is { Alpha: < 1 }) continue;
                if (before.GetComponent<Graphic>() is not { Enabled: true } graphic || graphic is Glyphora) continue;
                if (graphic is not Shape { Sprite: null } and not Image { Sprite: null } || graphic.Color == Color.White) return null;
                ground = Over(ground, graphic.Color);
                if (ground.A > 0.95f) return ground;
            }
        }
        return ground;
    }

    /// <summary>It fills their parent, or lies in the same place.</summary>
    static bool Covers(UiRect? rect, UiRect? place) => rect is { AnchorMin: { X: 0, Y: 0 }, AnchorMax: { X: 1, Y: 1 }, SizeDelta: { X: > -30, Y: > -30 } }
        || rect is not null && place is not null
        && (rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition, rect.SizeDelta) == (place.AnchorMin, place.AnchorMax, place.AnchoredPosition, place.SizeDelta);

    static Color Over(Color upper, Color lower)
    {
        var alpha = upper.A + lower.A * (1 - upper.A);
        return alpha <= 0 ? Color.Clear : Color.Lerp(lower, upper, upper.A / alpha) with { A = alpha };
    }

    static float Light(Color color)
    {
        return 0.2126f * Linear(color.R) + 0.7152f * Linear(color.G) + 0.0722f * Linear(color.B);
        static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);
    }

    static string Hex(Color color) => $"{(byte)(color.R * 255 + 0.5f):X2}{(byte)(color.G * 255 + 0.5f):X2}{(byte)(color.B * 255 + 0.5f):X2}";

    static string Path(Node node, Node screen) => node == screen || node.Parent is null ? node.Name : $"{Path(node.Parent, screen)}/{node.Name}";
}
