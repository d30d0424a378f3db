using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>How lessons cut holes into the darkness.</summary>
static class TutorialHoles
{
    /// <summary>Steps that use the same id take back each other's holes.</summary>
    public const string Cell = "select_cell", Key = "select_key", Ui = "select_ui";

    /// <summary>Some air around what is lit.</summary>
    public static readonly Vector2 Margin = new(20, 16);

    /// <summary>A hole over the middle of a rectangle. It stays there while the board scrolls or the keyboard slides.</summary>
    public static void AddHole(
        this TutorialFadeWidget fade, string id, UiRect rect, Vector2 size, Sprite? sprite = null, bool isClipped = false, Vector3 shift = default)
    {
        var toMiddle = rect.Middle() - rect.Node.Position;
        fade.AddFade(id, new(isClipped, sprite, rect.Node.Position, toMiddle + shift, new(size, 0)), rect);
    }

    /// <summary>Ends the darkness, and leaves no place at which the next one would let touches through.</summary>
    public static void Close(this TutorialFadeWidget fade, string id)
    {
        fade.RemoveFade(id);
        fade.Hide();
    }

    /// <summary>In the world.</summary>
    public static Vector3 Middle(this UiRect rect) => rect.Node.TransformPoint(new Vector3(rect.Rect.Center, 0));
}
