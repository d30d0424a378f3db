using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>What a pointer does to a text. The object is used again for the next event: don't keep it.</summary>
public class TextPointerEvent
{
    /// <summary>The glyph under the pointer, if that was looked for.</summary>
    public TextHitResult Hit { get; set; }
    public PointerTrigger Trigger { get; set; }
    public PointerKind Kind { get; set; }
    public int PointerId { get; set; }
    public Vector2 ScreenPosition { get; set; }
    public Camera? EventCamera { get; set; }
    public PointerModifiers Modifiers { get; set; }

    /// <summary>The link, or whatever reacts to pointers there, that has left the event to the text: as <see cref="GlyphoraBase.RenderedCodepoints"/> counts.</summary>
    internal TextRange? Link { get; set; }

    /// <summary>Of a press that a range shares with the text: a long one is for the range alone.</summary>
    internal bool KeepsLongPress { get; set; }

    /// <summary>Set by a listener that takes the event for itself.</summary>
    public bool Consumed { get; set; }

    /// <summary>The press has ended without the pointer being lifted.</summary>
    public bool Canceled { get; set; }

    public TextPointerEvent Set(
        in TextHitResult hit, PointerTrigger trigger, Vector2 screenPosition, Camera? eventCamera, PointerModifiers modifiers, PointerKind kind,
        int pointerId = 0)
    {
        (Hit, Trigger, Kind, PointerId) = (hit, trigger, kind, pointerId);
        (ScreenPosition, EventCamera, Modifiers) = (screenPosition, eventCamera, modifiers);
        Consumed = Canceled = KeepsLongPress = false;
        Link = null;
        return this;
    }
}
