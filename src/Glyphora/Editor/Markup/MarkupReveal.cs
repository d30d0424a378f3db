using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>
/// The part of an editor's markup that is seen as it is written: that which the selection touches. The text component conceals the rest.
/// </summary>
sealed class MarkupReveal(GlyphoraEditable editor, MarkupView view)
{
    static readonly (int Start, int End) nothing = (-1, -1);

    /// <summary>The chars whose markup is revealed.</summary>
    (int Start, int End) revealed = nothing;

    double? heldUntil;

    /// <summary>
    /// A press keeps what is revealed as it is. Tags that came out from under the pointer would move the text away from a second click or a drag.
    /// </summary>
    public bool IsHeld => heldUntil is not null;

    (int Start, int End) Touched => (
        editor.CharAt(view.Snap(editor.SelectionStart, MarkupViewStick.Before)), editor.CharAt(view.Snap(editor.SelectionEnd, MarkupViewStick.After)));

    static double Now => GameHost.Current.Time.UnscaledNow;

    public void Hold() => heldUntil = Now + GlyphoraSettings.MultiClickInterval;
    public void LetGo() => heldUntil = null;

    /// <summary>Lets go once no second click can follow and the button is up.</summary>
    public void LetGoInTime()
    {
        if (heldUntil is not { } end || Now < end || InputUtils.GetPointerPressed()) return;
        LetGo();
        Follow();
    }

    /// <summary>The selection may touch other markup now, for which the text has to be parsed anew.</summary>
    public void Follow()
    {
        if (!IsHeld && Touched != revealed) editor.TextComponent?.SetDirty(GlyphoraDirty.Text);
    }

    /// <summary>What the text component is to make of the markup. While something is being composed all of it is seen, so that the text under that doesn't jump.</summary>
    public ParseProjection Project()
    {
        var conceals = !editor.CompositionOverlay.IsActive && editor.MarkupVisibility is not MarkupVisibility.Raw;
        if (!IsHeld || !conceals) revealed = conceals && view.IsShown ? Touched : nothing;
        return new() { PlainText = true, StripCompleted = conceals, RevealStart = revealed.Start, RevealEnd = revealed.End, Chrome = editor.MarkupChrome };
    }
}
