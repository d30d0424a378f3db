/*
 * Captures an editor's keyboard settings, native field presenter and editing flags as a record, so
 * that two captures can be compared by value. NativeInputSession takes one before each opening,
 * and IsField then decides between a native field and plain input.
 */
namespace Halvane;

/// <summary>All that a producer is opened with. When a fresh capture differs, it must be opened again.</summary>
sealed record ProducerConfiguration(
    NativeKeyboardConfig? Config, int ConfigVersion, NativeFieldOverlayBehavior? Presenter, NativeFieldShape Shape, NativeFieldPresentationState Presentation,
    bool SecureInput, bool ReadOnly, bool CopyAllowed, bool ShowKeyboard)
{
    /// <summary>The editor is typed into through a field of the platform's own.</summary>
    public bool IsField => Presenter is not null && ShowKeyboard;

    public static ProducerConfiguration Capture(GlyphoraEditable editor, bool showKeyboard)
    {
        var request = new KeyboardRequest();
        editor.ResolveKeyboardRequest(ref request);
        var (config, presenter) = (request.config, GetPresentation(editor));
        var shape = new NativeFieldShape(editor.TextComponent!.WordWrap, editor.AcceptsNewlines, config?.ReturnKeyType ?? ReturnKeyType.Default);
        // Stays default when no field will show, so a changed placeholder alone makes no
        // difference then.
        var presentation = showKeyboard && presenter is not null ? presenter.Capture(GetPlaceholderText(editor)) : default;
        // The version is kept beside the config so that the same object with a new version, say 4
        // after 3, makes the captures differ.
        return new(config, config?.Version ?? 0, presenter, shape, presentation, editor.SecureInput, editor.ReadOnly, editor.IsCopyAllowed(), showKeyboard);
    }

    static NativeFieldOverlayBehavior? GetPresentation(GlyphoraEditable editor)
    {
        // Without a presenter IsField is false, which leads to plain input.
        if (!GlyphoraNativeInput.PresentsNativeFields) return null;
        var presenters = new List<NativeFieldOverlayBehavior>();
        editor.GetBehaviors(presenters);
        return presenters.Count > 1
            ? throw new InvalidOperationException($"'{editor.Name}' has more than one native field presenter.")
            : presenters.FirstOrDefault();
    }

    static string? GetPlaceholderText(GlyphoraEditable editor)
    {
        var placeholders = new List<PlaceholderDecorator>();
        editor.GetBehaviors(placeholders);
        // The first text that isn't empty wins: null, "", "Name" gives "Name", and none gives
        // null.
        return placeholders.Select(placeholder => placeholder.PlaceholderText).FirstOrDefault(text => !string.IsNullOrEmpty(text));
    }
}
