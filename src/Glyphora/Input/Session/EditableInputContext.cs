/*
 * Binds one editor to one session id and serves both directions of the traffic. Questions about
 * the text go almost straight to the editor, while plain editing reports go through
 * ConsumeEditingReport to the static handlers of NativeInputSession. Intents of a native field
 * take another path, through ToField to the session's replica. The object also holds what belongs
 * to this one session: the projections of text and geometry, the keyboard's loss, and the
 * configuration last applied.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>One editor's time with the session: answers the platform's questions from it, and passes the reports on.</summary>
sealed class EditableInputContext(GlyphoraEditable target, int sessionId) : ITextInputContext, INativeInputRecipient
{
    public GlyphoraEditable Target => target;
    public int SessionId => sessionId;

    public TextContextProjection Text { get; } = new(target);
    public InputGeometryProjection Geometry { get; } = new(target);
    public KeyboardLoss Keyboard { get; } = new();

    public bool KeyboardRequested { get; set; }
    /// <summary>
    /// Null until a configuration has been applied. NeedsAnotherProducer compares it with a fresh
    /// capture, but only while the dirty flag is set.
    /// </summary>
    public ProducerConfiguration? AppliedConfiguration { get; set; }
    public bool IsConfigurationDirty { get; set; }

    /// <summary>False while a native field stands for the editor: its intents say it all.</summary>
    public bool AcceptsEditingReports { get; set; } = true;

    /// <summary>
    /// Only marks: the comparison waits for NeedsAnotherProducer. Dropping the geometry's stamp
    /// makes the next Push measure the caret again, yet a caret that turns out the same isn't sent
    /// twice.
    /// </summary>
    public void InvalidateConfiguration()
    {
        IsConfigurationDirty = true;
        Geometry.Invalidate();
    }

    /// <summary>A change that has come to nothing is forgotten.</summary>
    public bool NeedsAnotherProducer() =>
        IsConfigurationDirty = IsConfigurationDirty && ProducerConfiguration.Capture(target, KeyboardRequested) != AppliedConfiguration;

    public int CharCount => target.CharCount;
    public string InitialText => target.CaptureText();
    public int CopyCharRange(int charStart, int charLength, Span<char> destination) => target.CopyCharRangeTo(charStart, charLength, destination);
    public (int Start, int Length) GetCharSelection() => target.CharSelection;
    /// <summary>
    /// The one text member that changes something. It goes through the projection and not to the
    /// editor directly.
    /// </summary>
    public void SelectCharRange(int charStart, int charLength) => Text.SelectProducerRange(charStart, charLength);
    public bool TryGetCharRangeRect(int charStart, int charLength, out Rect rect) => target.TryGetFirstScreenRectForCharRange(charStart, charLength, out rect);
    public int HitTestChar(Vector2 screenPoint) => target.ClosestCharIndexAtScreenPoint(screenPoint);
    public int TokenizerQuery(int charIndex, int granularity, int direction, int action) => target.TokenizerQuery(charIndex, granularity, direction, action);
    public int WritingDirection(int charIndex) => target.WritingDirectionAtCharIndex(charIndex);

    public int TextContextVersion => Text.Version;

    public bool AcceptsTextContextVersion(int version)
    {
        // Asked for before the comparison and whatever its result, so a caller with an old version
        // also sets off a projection.
        Text.RequestProjection();
        return Text.IsCurrent(version);
    }

    public void ReceiveKeyDown(NativeKeyCode key, NativeModifiers modifiers)
    {
        // A report that isn't accepted is dropped without an exception, here and in the other
        // editing handlers. The projection has been requested by then.
        if (ConsumeEditingReport()) NativeInputSession.OnKeyDown(key, modifiers);
    }

    public void ReceiveTextInput(string text)
    {
        if (ConsumeEditingReport()) NativeInputSession.OnTextInput(text);
    }

    public void ReceiveTextReplacement(int charStart, int charLength, string text)
    {
        if (ConsumeEditingReport()) NativeInputSession.OnTextReplacement(charStart, charLength, text);
    }

    public void ReceiveDeleteBackward()
    {
        if (ConsumeEditingReport()) NativeInputSession.OnDeleteBackward();
    }

    public void ReceiveEditorAction(string action)
    {
        if (ConsumeEditingReport()) NativeInputSession.OnEditorAction(action);
    }

    public void ReceiveCompositionChanged(CompositionData data)
    {
        if (ConsumeEditingReport()) NativeInputSession.OnCompositionChanged(data);
    }

    public void ReceiveCompositionEnded()
    {
        if (ConsumeEditingReport()) NativeInputSession.OnCompositionEnded();
    }

    public void ReceiveSelectionChanged(int charStart, int charEnd)
    {
        if (ConsumeEditingReport()) NativeInputSession.OnSelectionChanged(charStart, charEnd);
    }

    /// <summary>
    /// Field intents don't ask AcceptsEditingReports, so they get through while plain reports are
    /// turned away. An "in" parameter can't be captured by a lambda, hence the intent is handed
    /// over as an argument to a static one.
    /// </summary>
    public void ReceiveFieldEdit(in NativeFieldEditIntent intent) => ToField(intent, intent.NativeRevision, static (field, edit) => field.Apply(edit));

    public void ReceiveFieldComposition(in NativeFieldCompositionIntent intent) =>
        ToField(intent, intent.NativeRevision, static (field, composition) => field.Apply(composition));

    public void ReceiveFieldSelection(in NativeFieldSelectionIntent intent) =>
        ToField(intent, intent.NativeRevision, static (field, selection) => field.Apply(selection));

    public void ReceiveFieldAction(in NativeFieldActionIntent intent) => ToField(intent, intent.NativeRevision, static (field, action) => field.Apply(action));

    public void ReceiveFieldQuiesced(in NativeInputQuiescedIntent intent) => ToField(intent, intent.NativeRevision, static (field, barrier) => field.Apply(barrier));

    public void ReceiveFault(NativeInputReporter source) => NativeInputSession.HandleProducerFault(source);

    /// <summary>
    /// Takes the intent by value so that the inner lambda may capture it. The id is this context's
    /// own, so the call throws if the active replica belongs to another session.
    /// </summary>
    void ToField<T>(T intent, int nativeRevision, Action<NativeFieldReplicaSession, T> apply) =>
        NativeInputSession.ApplyFieldIntent(sessionId, nativeRevision, field => apply(field, intent));

    /// <summary>Taken or not, a report is answered with how the text stands.</summary>
    bool ConsumeEditingReport()
    {
        Text.RequestProjection();
        return AcceptsEditingReports;
    }
}
