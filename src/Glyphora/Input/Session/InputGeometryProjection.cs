using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Tells the platform where the caret and the field are, whenever one of them has moved.</summary>
sealed class InputGeometryProjection(GlyphoraEditable editor)
{
    /// <summary>What moves the caret on the screen without the editor noticing.</summary>
    readonly record struct InputGeometryStamp(Matrix4x4 TextMatrix, Rect TextRect, Rect FieldRect, Vector2 ScreenSize);

    InputGeometryStamp? stamp;
    (Vector2 Position, float LineHeight, float ScreenHeight)? sentCaret;
    Rect? sentField;

    public void Invalidate() => stamp = null;

    /// <summary>A new producer knows nothing yet.</summary>
    public void InvalidateProducer() => (stamp, sentCaret, sentField) = (null, null, null);

    /// <param name="visibleField">A native field stands for the editor. Its place is right above the keyboard.</param>
    public void Push(bool visibleField)
    {
        var (text, field, screen) = (editor.TextComponent!, editor.GetFieldScreenRect(), UiScreen.PixelSize);
        var current = new InputGeometryStamp(text.Node.LocalToWorld, text.Rect.Rect, field, screen);
        if (current != stamp)
        {
            stamp = current;
            editor.GetInputCaretScreenGeometry(out var position, out var lineHeight);
            if ((position, lineHeight, screen.Y) != sentCaret)
            {
                GlyphoraNativeInput.SetImeCursorPosition(position, lineHeight);
                GlyphoraNativeInput.SetCursorScreenPos(position, lineHeight);
                sentCaret = (position, lineHeight, screen.Y);
            }
        }

        if (visibleField) field = AboveKeyboard(GlyphoraNativeInput.KeyboardArea, screen.X, field.Height);
        if (field == sentField) return;
        GlyphoraNativeInput.SetInputFieldRect(field);
        sentField = field;
    }

    static Rect AboveKeyboard(Rect keyboard, float screenWidth, float height)
    {
        var (x, width) = keyboard.Width > 0 ? (keyboard.X, keyboard.Width) : (0, screenWidth);
        return new(x, keyboard.Height > 0 ? keyboard.YMax : 0, width, height);
    }
}
