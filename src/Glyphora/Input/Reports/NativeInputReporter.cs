/*
 * Checks what a back end reports and hands it to the recipient, and answers the back end's
 * questions about the text through the same object. Three gates decide who gets in: editing
 * reports and text queries pass while the epoch is open or quiescing, a fault passes until the
 * epoch is closed, and keyboard reports look only at the thread and the generation. Behind the
 * gate each method checks its own arguments and then makes one call onwards. The barrier runs
 * beside this: BeginQuiescence gives out a token, CompleteQuiescence must bring it back, and Close
 * ends the epoch from any state.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// One epoch of input, and the only way in which a back end tells what was typed. Each report is checked before it goes on: it comes from the
/// thread that made the reporter, the epoch still takes its kind, and its places lie in the text. A refused report throws and changes nothing.
/// </summary>
public sealed class NativeInputReporter : ITextInputContext
{
    /// <summary>No way leads back: who wants to go on after a barrier opens an epoch that inherits this one.</summary>
    enum ReporterState { Open, Quiescing, Quiesced, Closed }

    /// <summary>
    /// The bare context, used directly by the range checks because their report has already passed
    /// the gate. Outside callers reach it only through CheckedContext.
    /// </summary>
    readonly ITextInputContext context;
    /// <summary>
    /// Taken while the object is constructed, so whichever thread runs the constructor owns the
    /// reporter from then on.
    /// </summary>
    readonly int threadId = Environment.CurrentManagedThreadId;
    /// <summary>
    /// Starts as Open, the enum's zero value. ValidateEditingReport compares states by size, so the
    /// order of the enum's members matters.
    /// </summary>
    ReporterState state;
    /// <summary>
    /// Stays 0 until a barrier begins, so 0 never matches a pending one.
    /// </summary>
    int quiescenceToken;

    internal NativeInputReporter(int sessionId, ITextInputContext context, INativeInputRecipient recipient, NativeInputGeneration generation) =>
        (SessionId, this.context, Recipient, Generation) = (sessionId, context, recipient, generation);

    public int SessionId { get; }

    /// <summary>The session's text, behind the same checks as the reports.</summary>
    public ITextInputContext Context => this;

    /// <summary>
    /// False as soon as a barrier begins, although editing reports are still accepted until it
    /// completes. It is therefore no test for whether a report will pass.
    /// </summary>
    public bool IsOpen => state is ReporterState.Open;
    public bool IsQuiesced => state is ReporterState.Quiesced;
    public bool IsClosed => state is ReporterState.Closed;

    internal NativeInputGeneration Generation { get; }
    internal INativeInputRecipient Recipient { get; }

    public void ReportKeyDown(NativeKeyCode key, NativeModifiers modifiers)
    {
        ValidateEditingReport();
        if (!NativeKeyCodeExtensions.IsDeliverable((int)key)) throw new ArgumentOutOfRangeException(nameof(key));
        // Only the four lowest bits may be set: 15 passes, 16 is refused. The cast to an unsigned
        // number makes a negative value huge, so one comparison covers both sides.
        if ((uint)modifiers >= 16) throw new ArgumentException("The modifier set contains an undefined flag.", nameof(modifiers));
        Recipient.ReceiveKeyDown(key, modifiers);
    }

    public void ReportTextInput(string text)
    {
        ValidateEditingReport();
        ArgumentNullException.ThrowIfNull(text);
        Recipient.ReceiveTextInput(text);
    }

    public void ReportTextReplacement(int charStart, int charLength, string text)
    {
        ValidateEditingReport();
        ArgumentNullException.ThrowIfNull(text);
        ArgumentOutOfRangeException.ThrowIfNegative(charStart);
        ArgumentOutOfRangeException.ThrowIfNegative(charLength);
        // Read once, so that both ends are measured against the same length.
        var count = context.CharCount;
        ArgumentOutOfRangeException.ThrowIfGreaterThan(charStart, count);
        // Compared with what is left behind the start instead of adding first, because a sum of
        // two large numbers could overflow. With 10 units and a start of 7, a length of 3 passes
        // and 4 is refused. The check of the start above keeps the difference from being negative.
        ArgumentOutOfRangeException.ThrowIfGreaterThan(charLength, count - charStart);
        ValidateCharBoundary(charStart, count, nameof(charStart));
        // The sum can't overflow here, as it is known to be at most the count. An empty range
        // checks the same index twice.
        ValidateCharBoundary(charStart + charLength, count, nameof(charLength));
        Recipient.ReceiveTextReplacement(charStart, charLength, text);
    }

    public void ReportDeleteBackward()
    {
        ValidateEditingReport();
        Recipient.ReceiveDeleteBackward();
    }

    /// <param name="action">One of <see cref="NativeEditorAction"/>.</param>
    public void ReportEditorAction(string action)
    {
        ValidateEditingReport();
        ArgumentNullException.ThrowIfNull(action);
        ValidateAction(action);
        Recipient.ReceiveEditorAction(action);
    }

    /// <summary>The clauses are in order and don't overlap; they needn't cover the text.</summary>
    public void ReportCompositionChanged(CompositionData data)
    {
        ValidateEditingReport();
        // Both -1 and the text's full length are allowed, so a text of 3 units takes a cursor from
        // -1 to 3.
        if (data.cursorPosition < -1 || data.cursorPosition > data.text.Length)
            throw new ArgumentException("The composition cursor lies outside the text.", nameof(data));
        // Carries the end of the last clause to the next one. Clauses 0 to 2 and 2 to 5 pass, and
        // so does a gap between them; 0 to 3 followed by 2 to 5 fails because 2 is less than 3. A
        // clause may be empty.
        var previousEnd = 0;
        foreach (var clause in data.clauses)
        {
            if (clause.startOffset < previousEnd || clause.endOffset < clause.startOffset || clause.endOffset > data.text.Length
                || (uint)clause.style > (uint)CompositionClauseStyle.Error) throw new ArgumentException("A composition clause is invalid.", nameof(data));
            previousEnd = clause.endOffset;
        }
        Recipient.ReceiveCompositionChanged(data);
    }

    public void ReportCompositionEnded()
    {
        ValidateEditingReport();
        Recipient.ReceiveCompositionEnded();
    }

    /// <summary>The start may lie behind the end.</summary>
    public void ReportSelectionChanged(int charStart, int charEnd)
    {
        ValidateEditingReport();
        ArgumentOutOfRangeException.ThrowIfNegative(charStart);
        ArgumentOutOfRangeException.ThrowIfNegative(charEnd);
        // Each end is held against the count by itself, and neither against the other, so 5 and 2
        // is as good as 2 and 5. Whoever needs a start and a length must sort them first.
        var count = context.CharCount;
        ArgumentOutOfRangeException.ThrowIfGreaterThan(charStart, count);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(charEnd, count);
        ValidateCharBoundary(charStart, count, nameof(charStart));
        ValidateCharBoundary(charEnd, count, nameof(charEnd));
        Recipient.ReceiveSelectionChanged(charStart, charEnd);
    }

    // The places of a native field count in its own text, so that they have no upper bound here.

    public void ReportFieldEdit(int nativeRevision, int authorityRevision, int start, int length, string text, int selectionStart, int selectionEnd)
    {
        ValidateEditingReport();
        ArgumentNullException.ThrowIfNull(text);
        // Checked before the places, so a report with a revision below 1 fails for that reason
        // first.
        ValidateFieldRevisions(nativeRevision, authorityRevision);
        ArgumentOutOfRangeException.ThrowIfNegative(start);
        ArgumentOutOfRangeException.ThrowIfNegative(length);
        ArgumentOutOfRangeException.ThrowIfNegative(selectionStart);
        ArgumentOutOfRangeException.ThrowIfNegative(selectionEnd);
        Recipient.ReceiveFieldEdit(new(SessionId, nativeRevision, authorityRevision, start, length, text, selectionStart, selectionEnd));
    }

    public void ReportFieldComposition(int nativeRevision, int authorityRevision, NativeFieldCompositionPhase phase, int start, int length, string text, int cursor)
    {
        ValidateEditingReport();
        ArgumentNullException.ThrowIfNull(text);
        ValidateFieldRevisions(nativeRevision, authorityRevision);
        // Relies on Cancel being the highest value of the enum. A phase added above it would be
        // refused until this bound moves.
        if ((uint)phase > (uint)NativeFieldCompositionPhase.Cancel) throw new ArgumentOutOfRangeException(nameof(phase));
        ArgumentOutOfRangeException.ThrowIfNegative(start);
        ArgumentOutOfRangeException.ThrowIfNegative(length);
        // The cursor counts within the composed text, not within the field, which is why it has an
        // upper bound while start and length have none.
        if (cursor < -1 || cursor > text.Length) throw new ArgumentOutOfRangeException(nameof(cursor));
        Recipient.ReceiveFieldComposition(new(SessionId, nativeRevision, authorityRevision, phase, start, length, text, cursor));
    }

    public void ReportFieldSelection(int nativeRevision, int authorityRevision, int start, int end)
    {
        ValidateEditingReport();
        ValidateFieldRevisions(nativeRevision, authorityRevision);
        ArgumentOutOfRangeException.ThrowIfNegative(start);
        ArgumentOutOfRangeException.ThrowIfNegative(end);
        Recipient.ReceiveFieldSelection(new(SessionId, nativeRevision, authorityRevision, start, end));
    }

    public void ReportFieldAction(int nativeRevision, int authorityRevision, string action, NativeModifiers modifiers)
    {
        ValidateEditingReport();
        ArgumentNullException.ThrowIfNull(action);
        ValidateFieldRevisions(nativeRevision, authorityRevision);
        ValidateAction(action);
        Recipient.ReceiveFieldAction(new(SessionId, nativeRevision, authorityRevision, action, modifiers));
    }

    public void ReportFieldQuiesced(int nativeRevision, int authorityRevision)
    {
        // Passes the editing gate like any other field report, so it must arrive before the epoch
        // itself has become quiesced.
        ValidateEditingReport();
        ValidateFieldRevisions(nativeRevision, authorityRevision);
        Recipient.ReceiveFieldQuiesced(new(SessionId, nativeRevision, authorityRevision));
    }

    /// <summary>The producer has failed. A quiesced epoch may still say so.</summary>
    public void ReportFault(Exception error)
    {
        ArgumentNullException.ThrowIfNull(error);
        ValidateThread();
        // Looks at IsClosed instead of using the editing gate, which would already refuse a
        // quiesced epoch.
        if (!Generation.IsAlive || IsClosed) throw new InvalidOperationException("The input epoch no longer accepts fault reports.");
        // Logged first, because the recipient is given only the reporter and not the error.
        Log.Exception(error);
        Recipient.ReceiveFault(this);
    }

    // A keyboard is still leaving when its epoch is over: it is reported for as long as the back end lives.

    public void ReportKeyboardEvent(in KeyboardEvent value)
    {
        // Keyboard reports go to GlyphoraNativeInput and not to the recipient, so they don't
        // depend on the state of the epoch.
        ValidateKeyboardReport();
        if ((uint)value.phase > (uint)KeyboardEventPhase.WillChangeFrame) throw new ArgumentException("The keyboard phase is undefined.", nameof(value));
        if ((uint)value.easing > (uint)KeyboardEasing.EaseInOut) throw new ArgumentException("The keyboard easing is undefined.", nameof(value));
        // NaN fails every comparison in the pattern, so it is refused along with negative and
        // infinite numbers. A duration of 0 and fractions of exactly 0 or 1 pass.
        if (value is not { animationDuration: >= 0 and < float.PositiveInfinity, animationFraction: >= 0 and <= 1 } || !GlyphoraNativeInput.IsValidRect(value.area))
            throw new ArgumentException("The keyboard lifecycle data is invalid.", nameof(value));
        GlyphoraNativeInput.DispatchKeyboardEvent(in value);
    }

    public void ReportKeyboardAreaChanged(bool visible, Rect area)
    {
        ValidateKeyboardReport();
        if (!GlyphoraNativeInput.IsValidRect(area)) throw new ArgumentException("The keyboard area is invalid.", nameof(area));
        GlyphoraNativeInput.DispatchKeyboardAreaChanged(visible, area);
    }

    /// <summary>
    /// Goes through the editing gate too: after the barrier has completed it throws instead of
    /// returning a number.
    /// </summary>
    public int TextContextVersion => CheckedRecipient.TextContextVersion;
    public bool AcceptsTextContextVersion(int version) => CheckedRecipient.AcceptsTextContextVersion(version);

    /// <summary>
    /// From here on each query asks for CheckedContext anew, so a back end that keeps this object
    /// gets an exception once the epoch has ended, not an answer from a later state of the text.
    /// </summary>
    public int CharCount => CheckedContext.CharCount;
    public string InitialText => CheckedContext.InitialText;
    public int CopyCharRange(int charStart, int charLength, Span<char> destination) => CheckedContext.CopyCharRange(charStart, charLength, destination);
    public (int Start, int Length) GetCharSelection() => CheckedContext.GetCharSelection();
    public void SelectCharRange(int charStart, int charLength) => CheckedContext.SelectCharRange(charStart, charLength);
    public bool TryGetCharRangeRect(int charStart, int charLength, out Rect rect) => CheckedContext.TryGetCharRangeRect(charStart, charLength, out rect);
    public int HitTestChar(Vector2 screenPoint) => CheckedContext.HitTestChar(screenPoint);
    public int TokenizerQuery(int charIndex, int granularity, int direction, int action) => CheckedContext.TokenizerQuery(charIndex, granularity, direction, action);
    public int WritingDirection(int charIndex) => CheckedContext.WritingDirection(charIndex);

    /// <returns>What <see cref="CompleteQuiescence"/> must be given.</returns>
    internal int BeginQuiescence()
    {
        ValidateThread();
        // Only an open epoch can begin, so a second call throws even while the first barrier is
        // pending.
        if (!IsOpen) throw new InvalidOperationException("The input epoch is not open.");
        state = ReporterState.Quiescing;
        // Incremented before it is returned, so the caller holds the same number as the field.
        return ++quiescenceToken;
    }

    internal void CompleteQuiescence(int token)
    {
        ValidateThread();
        // Both parts are needed: the state refuses a second completion or one that comes after
        // Close, and the token refuses a caller that didn't begin this barrier.
        if (state is not ReporterState.Quiescing || token != quiescenceToken)
            throw new InvalidOperationException("The quiescence completion does not belong to the pending barrier.");
        state = ReporterState.Quiesced;
    }

    internal void Close()
    {
        ValidateThread();
        // Works from any state and may be repeated. A barrier that was pending can no longer
        // complete.
        state = ReporterState.Closed;
    }

    ITextInputContext CheckedContext
    {
        get
        {
            ValidateEditingReport();
            return context;
        }
    }

    INativeInputRecipient CheckedRecipient
    {
        get
        {
            ValidateEditingReport();
            return Recipient;
        }
    }

    void ValidateThread()
    {
        if (Environment.CurrentManagedThreadId != threadId)
            throw new InvalidOperationException("Native input reports and context queries require the creating thread.");
    }

    /// <summary>While a barrier is pending the back end may still hand in what it holds.</summary>
    void ValidateEditingReport()
    {
        ValidateThread();
        // Open and Quiescing pass, as they come first in the enum; Quiesced and Closed are
        // greater. A new state must be placed with this comparison in mind.
        if (!Generation.IsAlive || state > ReporterState.Quiescing) throw new InvalidOperationException("The input epoch no longer accepts editing reports.");
    }

    void ValidateKeyboardReport()
    {
        ValidateThread();
        if (!Generation.IsAlive) throw new InvalidOperationException("The owning backend generation has been disposed.");
    }

    void ValidateCharBoundary(int index, int count, string name)
    {
        // The two ends of the text can't split a pair. Leaving them out also keeps the read below
        // inside the text, since the index is then from 1 to count - 1. Callers must have checked
        // that it lies from 0 to count.
        if (index == 0 || index == count) return;
        Span<char> around = stackalloc char[2];
        // Reads the unit on each side of the index. Fewer than two means that the context
        // contradicts its own count, and the buffer can't be judged.
        if (context.CopyCharRange(index - 1, 2, around) < 2)
            throw new InvalidOperationException("The text input context returned an incomplete UTF-16 boundary.");
        // Only a high half followed by a low half counts. In a text of "a", one emoji and "b",
        // which is 4 units, index 2 is refused while 1 and 3 pass. A lone surrogate doesn't stop a
        // report.
        if (char.IsSurrogatePair(around[0], around[1])) throw new ArgumentException("The range endpoint splits a Unicode scalar value.", name);
    }

    static void ValidateFieldRevisions(int nativeRevision, int authorityRevision)
    {
        // Revisions count from 1, so a 0 that was never filled in is refused.
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(nativeRevision);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(authorityRevision);
    }

    static void ValidateAction(string action)
    {
        if (!NativeEditorAction.IsSupported(action)) throw new ArgumentException("The editor action is unsupported.", nameof(action));
    }
}
