namespace Halvane;

/// <summary>
/// One line that scrolls sideways: the text component doesn't wrap it, and Enter submits. That also leaves the field, unless <see cref="KeepFocusOnSubmit"/> is
/// set, as in a chat. Lines that are pasted become one, with spaces between them; a text that a program sets keeps its own. For several lines in which Enter
/// submits, use <see cref="GlyphoraEditable.SuppressNewlines"/>.
/// </summary>
[TypeGroup("Field", 4), TypeDescription("Single-line: Enter submits, newlines are stripped (form field)")]
public partial class SingleLineBehavior : InputBehavior
{
    [StateProperty(nameof(NotifyChanged))] bool keepFocusOnSubmit;

    /// <summary>The text component wrapped its lines before.</summary>
    bool tookWrap;

    protected override void OnEnable()
    {
        Editable.SuppressNewlines();
        if (Editable.TextComponent is { WordWrap: true } text) text.WordWrap = !(tookWrap = true);
        Editable.Submitted += OnSubmit;
    }

    protected override void OnDisable()
    {
        Editable.Submitted -= OnSubmit;
        Editable.ReleaseNewlineSuppression();
        // A field that is switched off still shows one line.
        if (!tookWrap || !Editable.IsActiveAndEnabled) return;
        Editable.TextComponent?.WordWrap = true;
        tookWrap = false;
    }

    void OnSubmit(string text)
    {
        if (!keepFocusOnSubmit) Owner?.RequestDefocusAfterSubmit();
    }
}
