using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>The back end of a desktop: keys, text and compositions from the window's own queue, in the order in which they came.</summary>
sealed class ManagedInputBackend : INativeInputBackend
{
    public const int FallbackPriority = -100;

    /// <summary>So many letters without a character are no dead keys any more.</summary>
    const int TextStarvationLimit = 8;

    NativeInputReporter? reporter, quiescedReporter;
    string composition = "";
    bool isPumping, starvationReported;
    int starvedKeystrokes;

    public bool WantsTextContext => false;

    public static void Register() => GlyphoraNativeInput.RegisterBackend(Create, FallbackPriority);

    static ManagedInputBackend Create() => new();

    public void OpenInput(in NativeInputOpenRequest request, NativeInputReporter value)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (reporter is not null) throw new InvalidOperationException("The managed input producer is already open.");
        // The key that brought the focus here isn't typed as well.
        while (quiescedReporter is null && !isPumping && InputState.Current.TryReadText(out _)) { }
        (reporter, quiescedReporter) = (value, null);
    }

    public void QuiesceInput(NativeInputReporter value, NativeCompositionDisposition disposition, Action quiesced)
    {
        ArgumentNullException.ThrowIfNull(value);
        ArgumentNullException.ThrowIfNull(quiesced);
        if ((uint)disposition > (uint)NativeCompositionDisposition.Cancel) throw new ArgumentOutOfRangeException(nameof(disposition));
        if (value != reporter) throw NotBound();

        FlushPendingInput();
        if (composition != "" && disposition is not NativeCompositionDisposition.Preserve)
        {
            var composed = composition;
            DropComposition();
            if (disposition is NativeCompositionDisposition.Commit) value.ReportTextInput(composed);
            reporter?.ReportCompositionEnded();
        }
        // What was just reported may have aborted the epoch.
        if (value != reporter) return;
        (reporter, quiescedReporter) = (null, value);
        quiesced();
    }

    public void CloseInput(NativeInputReporter value)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (value != quiescedReporter) throw new InvalidOperationException("The reporter is not bound to a quiesced managed producer.");
        Dispose();
    }

    public void AbortInput(NativeInputReporter value)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (value != reporter && value != quiescedReporter) throw NotBound();
        Dispose();
    }

    public void SetCursorScreenPos(Vector2 screenPos, float lineHeight) => GlyphoraNativeInput.SetImeCursorPosition(screenPos, lineHeight);

    public void SetInputFieldRect(Rect screenRect) { }

    public void PushTextContext(string text, int windowStart, int selectionStart, int selectionEnd, bool forceRestart) { }

    /// <summary>What follows a key that moved the focus goes to whoever has it then.</summary>
    public void FlushPendingInput()
    {
        if (isPumping) return;
        isPumping = true;
        try
        {
            while (reporter is not null && InputState.Current.TryReadText(out var input)) Take(input);
        }
        finally
        {
            isPumping = false;
        }
    }

    public void Dispose()
    {
        reporter = quiescedReporter = null;
        DropComposition();
    }

    void Take(in InputEvent input)
    {
        if (input.Kind is InputEventKind.Composition or InputEventKind.CompositionEnd) Compose(input);
        else if (input.Text != "") Type(input.Text);
        else if (composition == "" && NativeKeyCodeExtensions.TryFromEngineKey(input.Key, out var key)) Press(key, (NativeModifiers)input.Modifiers);
    }

    void Press(NativeKeyCode key, NativeModifiers modifiers)
    {
        // Ctrl with Alt is how many layouts type a third character.
        var isShortcut = (modifiers & (NativeModifiers.Ctrl | NativeModifiers.Cmd)) != 0 && (modifiers & NativeModifiers.Alt) == 0;
        if (isShortcut || !key.IsLetter()) reporter!.ReportKeyDown(key, modifiers);
        else if ((modifiers & ~NativeModifiers.Shift) == 0 && GameHost.Current.Platform.TextInput.IsActive) ReportTextStarvation();
    }

    void Compose(in InputEvent input)
    {
        var text = input.Kind is InputEventKind.Composition ? input.Text : "";
        if (text == "" && composition == "") return;
        (composition, starvedKeystrokes) = (text, 0);
        if (text == "")
        {
            reporter!.ReportCompositionEnded();
            return;
        }

        // The part that the input method has selected is the one it offers candidates for.
        var start = (uint)input.SelectionStart <= text.Length ? input.SelectionStart : text.Length;
        var end = start + Math.Clamp(input.SelectionLength, 0, text.Length - start);
        ReadOnlySpan<CompositionClause> clauses = start == end ? [new(0, text.Length, CompositionClauseStyle.Unconverted)] :
        [
            new(0, start, CompositionClauseStyle.Converted),
            new(start, end, CompositionClauseStyle.TargetConverted),
            new(end, text.Length, CompositionClauseStyle.Converted),
        ];
        reporter!.ReportCompositionChanged(new(text, clauses, end));
    }

    /// <summary>Each letter by itself, also in a slow frame: one that a field refuses doesn't take along those beside it.</summary>
    void Type(string text)
    {
        starvedKeystrokes = 0;
        reporter!.ReportTextInput(text);
    }

    /// <summary>The input method must forget it too, or it would hand in the same text once more.</summary>
    void DropComposition()
    {
        if (composition == "") return;
        composition = "";
        GameHost.Current.Platform.TextInput.ResetComposition();
    }

    void ReportTextStarvation()
    {
        if (starvationReported || ++starvedKeystrokes < TextStarvationLimit) return;
        starvationReported = true;
        Log.Error("[Glyphora] Key events are arriving but carry no characters, so those keystrokes type nothing. Text comes from the operating "
            + "system's key events, which this platform leaves empty for them.");
    }

    static InvalidOperationException NotBound() => new("The reporter is not bound to the managed producer.");
}
