/*
 * Replays a native field's numbered intents on the editor and sends the resulting state back.
 * Edits, composition steps, selections and actions pass through Accepts, are checked against the
 * text, reach the editor and usually end in Answer or Reject, which send the state under a new
 * authority revision; a composition update that succeeds is acknowledged under the old one.
 * Changes from elsewhere come in through SyncExternal, which compares the editor with the last
 * snapshot. Open comes before Update, which throws while nothing has been opened. Detach silences
 * the session: Answer then sends nothing, and an action still running gets no reply.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Keeps a text field of the platform's own in step with an editor. What the user does there is applied here if it fits, and each such intent is
/// answered with what the field is to show: an intent that doesn't fit is thereby undone.
/// </summary>
sealed class NativeFieldReplicaSession(GlyphoraEditable editor, int sessionId)
{
    /// <summary>The range of the editor's text that the field is composing over, and the text's length before that was taken out.</summary>
    readonly record struct Composition(int Start, int Length, int BaseCharCount);

    /// <summary>
    /// Lower than any real revision, so the Math.Max in Answer leaves lastNativeRevision as it was
    /// when a state is sent unasked.
    /// </summary>
    const int NoIntent = -1;

    /// <summary>Counts the states that the field was sent. An intent must quote the last.</summary>
    int authorityRevision = 1;
    /// <summary>
    /// Accepted intents count from 1, so 0 in pendingActionRevision can stand for no action.
    /// </summary>
    int lastNativeRevision, pendingActionRevision;
    /// <summary>
    /// While this is set, the editor's text lacks the composed range, although the field still
    /// counts from the text that had it.
    /// </summary>
    Composition? composition;
    /// <summary>
    /// The editor's state when the field was last answered; SyncExternal sends nothing while the
    /// two are equal.
    /// </summary>
    EditorText.State? snapshot;
    ProducerConfiguration? opened;

    public int SessionId => sessionId;

    /// <summary>Any call into the editor may end the session.</summary>
    public bool IsActive { get; private set; } = true;

    /// <summary>
    /// The reporter must be the pending epoch and carry this session's id, or the call throws. The
    /// configuration is stored only once the field has opened, so a failed opening still counts as
    /// requiring recreation.
    /// </summary>
    public void Open(NativeInputReporter reporter, ProducerConfiguration configuration)
    {
        var state = editor.CaptureState();
        snapshot = state;
        GlyphoraNativeInput.OpenNativeField(reporter, new(RequestFor(configuration), editor.CaptureText(), state.SelectionStart, state.SelectionEnd));
        opened = configuration;
    }

    /// <summary>
    /// Wraps and AcceptsNewlines matter only through MultiLineControl: going from wrapping alone to
    /// newlines alone keeps it true and needs no new field. A new placeholder or keyboard config
    /// can go through Update.
    /// </summary>
    public bool RequiresRecreation(ProducerConfiguration next) =>
        opened is null || opened.Shape.MultiLineControl != next.Shape.MultiLineControl || opened.Shape.ReturnKey != next.Shape.ReturnKey
        || opened.Presentation.PresenterId != next.Presentation.PresenterId;

    /// <summary>
    /// Sends the current authority revision without advancing it, so intents already under way
    /// still quote a valid state.
    /// </summary>
    public void Update(ProducerConfiguration next)
    {
        if (!IsActive) return;
        if (RequiresRecreation(next)) throw new InvalidOperationException("Native field creation shape cannot be changed by an update.");
        GlyphoraNativeInput.UpdateNativeField(RequestFor(next));
        opened = next;
    }

    /// <summary>
    /// Opens a further epoch for the same session. Both revision counters run on, so the field
    /// continues its numbering.
    /// </summary>
    public void Focus(NativeInputReporter next) => GlyphoraNativeInput.FocusNativeField(sessionId, next);

    public void Detach() => (IsActive, pendingActionRevision, composition) = (false, 0, null);

    /// <summary>What the field sends of its composition from now on is out of date. It is told at once: the barrier that follows must quote this.</summary>
    public void InvalidateNativeComposition()
    {
        if (composition is null) return;
        composition = null;
        // Unlike Reject, this leaves the editor's own composing alone. The field gets the whole
        // text, as its copy still contains the composition.
        Answer(NoIntent, fieldHasText: false);
    }

    /// <summary>Passes on what has happened to the editor from elsewhere.</summary>
    public void SyncExternal()
    {
        var state = editor.CaptureState();
        // While an action is pending, its Finish reports whatever has changed by then.
        if (!IsActive || pendingActionRevision != 0 || state == snapshot) return;
        // An equal stamp means that the text is the same and only the selection needs sending.
        // During a composition any outside change ends it instead.
        if (composition is null) Answer(NoIntent, fieldHasText: state.Stamp == snapshot?.Stamp);
        else Reject(NoIntent);
    }

    public void Apply(NativeFieldEditIntent intent)
    {
        if (!Accepts(intent.NativeRevision, intent.AuthorityRevision)) return;

        // The editor no longer holds what a composition stands for.
        var removed = composition is null ? intent.Length : 0;
        // Counted from the length before the composition took its range out. Replacing 2 of 5
        // characters with 3 gives 6, composing or not.
        var finalCount = (composition?.BaseCharCount ?? editor.CharCount) - intent.Length + intent.Text.Length;
        // Fits must come first: the boundary checks read the editor through positions that are
        // valid only for a range that fits.
        if (!Fits(intent.Start, intent.Length) || !IsProposedBoundary(intent.SelectionStart) || !IsProposedBoundary(intent.SelectionEnd))
        {
            Reject(intent.NativeRevision);
            return;
        }

        var commits = composition is not null;
        // A composition has already removed its range and left the caret there, so the text alone
        // is passed. Otherwise the range to replace goes with it.
        var isTaken = commits ? editor.HandleTextInput(intent.Text) : editor.HandleTextInput(intent.Text, intent.Start, intent.Length);
        composition = null;
        if (!IsActive) return;
        // The editor may take the input yet store something else, so the length and the inserted
        // range are compared with the intent. On a difference the field is sent the whole text.
        isTaken = isTaken && editor.CharCount == finalCount && editor.CaptureRange(intent.Start, intent.Text.Length) == intent.Text;
        if (isTaken && commits) editor.HandleSelectionInput(intent.SelectionStart, intent.SelectionEnd);
        Answer(intent.NativeRevision, isTaken && HasSelected(intent.SelectionStart, intent.SelectionEnd));

        bool IsProposedBoundary(int index) =>
            index == 0 || index == finalCount || index < finalCount && !char.IsSurrogatePair(ProposedAt(index - 1), ProposedAt(index));

        // Reads the text as it would be after the edit, without making it. With "hello", start 1,
        // length 2 and "XYZ", index 4 maps to 4 + 2 - 3 = 3, the second "l". During a composition
        // the editor holds "hlo", removed is 0, and the index maps to 1, the same letter.
        char ProposedAt(int index)
        {
            if (index >= intent.Start && index - intent.Start < intent.Text.Length) return intent.Text[index - intent.Start];
            var unit = '\0';
            return editor.CopyCharRangeTo(index < intent.Start ? index : index + removed - intent.Text.Length, 1, new(ref unit)) == 1
                ? unit
                : throw new InvalidOperationException("The proposed edit does not map to the committed text.");
        }
    }

    /// <summary>A composition that the field commits comes as an edit, and not as its end.</summary>
    public void Apply(NativeFieldCompositionIntent intent)
    {
        if (!Accepts(intent.NativeRevision, intent.AuthorityRevision)) return;
        switch (intent.Phase)
        {
            // The guard does the composing itself. If it fails, the intent falls through to the
            // default case, which rejects it.
            case NativeFieldCompositionPhase.Update when TryCompose(intent):
                var caret = intent.Start + Math.Max(intent.Cursor, 0);
                (lastNativeRevision, snapshot) = (intent.NativeRevision, editor.CaptureState());
                // The authority revision stays, so the next update needn't wait for this reply.
                // The null text leaves the field its composition, and the caret counts from the
                // range's start, with a negative cursor taken as 0.
                GlyphoraNativeInput.ReconcileNativeField(sessionId, lastNativeRevision, authorityRevision, null, caret, caret);
                break;
            case NativeFieldCompositionPhase.End when composition is null:
                editor.HandleCompositionEnded();
                Answer(intent.NativeRevision, fieldHasText: true);
                break;
            case NativeFieldCompositionPhase.Cancel when composition is null:
                Answer(intent.NativeRevision, fieldHasText: false);
                break;
            default:
                Reject(intent.NativeRevision);
                break;
        }
    }

    public void Apply(NativeFieldSelectionIntent intent)
    {
        if (!Accepts(intent.NativeRevision, intent.AuthorityRevision)) return;
        if (!IsBoundary(intent.Start) || !IsBoundary(intent.End))
        {
            Reject(intent.NativeRevision);
            return;
        }
        editor.HandleSelectionInput(intent.Start, intent.End);
        Answer(intent.NativeRevision, HasSelected(intent.Start, intent.End));
    }

    public void Apply(NativeFieldActionIntent intent)
    {
        var revision = intent.NativeRevision;
        if (!Accepts(revision, intent.AuthorityRevision)) return;
        if (composition is not null || editor.IsComposing)
        {
            Reject(revision);
            return;
        }
        var stamp = editor.CaptureState().Stamp;
        // Set before the action runs, so that SyncExternal stays quiet about changes the action
        // makes.
        pendingActionRevision = revision;
        var operation = NativeInputSession.ExecuteAction(editor, intent.Action, intent.Modifiers).GetAwaiter();
        if (operation.IsCompleted) Finish();
        else operation.OnCompleted(Finish);

        void Finish()
        {
            // Detach and Fault reset the pending revision, so a late result is still observed, and
            // its error logged, but not answered.
            var isAwaited = pendingActionRevision == revision;
            try
            {
                operation.GetResult();
                if (!isAwaited) return;
                // Cleared before the answer, since an intent that arrives in reply would otherwise
                // make Accepts throw.
                pendingActionRevision = 0;
                Answer(revision, fieldHasText: editor.CaptureState().Stamp == stamp);
            }
            catch (Exception error)
            {
                Log.Exception(error, editor);
                if (isAwaited) Cleanup.Logged(() => Fault(revision), editor);
            }
        }
    }

    /// <summary>
    /// Takes up the next number without a reply or a new authority revision. A gap or an old state
    /// throws here, where other intents are rejected: after intent 8 the barrier must be 9.
    /// </summary>
    public void Apply(NativeInputQuiescedIntent intent)
    {
        if (intent.NativeRevision - 1 != lastNativeRevision) throw new InvalidOperationException("A native input barrier must follow the acknowledged intent stream.");
        if (intent.AuthorityRevision != authorityRevision) throw new InvalidOperationException("A native input barrier must use the current authority revision.");
        lastNativeRevision = intent.NativeRevision;
    }

    /// <summary>An intent has failed: the field is put right for the last time, and the session ends.</summary>
    public void Fault(int nativeRevision)
    {
        if (!IsActive) return;
        (pendingActionRevision, composition) = (0, null);
        var cleanup = new Cleanup(editor);
        // Comes before the fault is handed on, because Answer sends only while the session is
        // active.
        cleanup.Run(() => Answer(nativeRevision, fieldHasText: false));
        cleanup.Run(() => NativeInputSession.HandleReplicaFault(editor, sessionId));
        cleanup.Finish();
    }

    /// <summary>An intent that was seen before is ignored; one that skips another, or quotes an old state, is rejected.</summary>
    bool Accepts(int nativeRevision, int baseRevision)
    {
        if (pendingActionRevision != 0) throw new InvalidOperationException("A native field intent arrived before the previous action completed.");
        if (lastNativeRevision == int.MaxValue) throw new InvalidOperationException("The native field revision space is exhausted.");
        // With 4 seen and authority 7, intent 5 quoting 7 passes, and 5 quoting 6 is rejected. If
        // 7 arrives in place of 5, it is rejected and counted as seen, so a late 5 is then
        // ignored.
        if (nativeRevision == lastNativeRevision + 1 && baseRevision == authorityRevision) return true;
        if (nativeRevision > lastNativeRevision) Reject(nativeRevision);
        return false;
    }

    /// <summary>Succeeds when the editor has taken out the range, and done nothing else.</summary>
    bool TryCompose(NativeFieldCompositionIntent intent)
    {
        var (text, cursor) = (intent.Text, intent.Cursor);
        if (!Fits(intent.Start, intent.Length) || cursor > 0 && char.IsSurrogatePair(text, cursor - 1)) return false;

        // Only the first update over a non-empty range changes the text, by removing it. Later
        // updates must leave the version alone.
        var expectedVersion = editor.Version + (composition is null && intent.Length > 0 ? 1 : 0);
        var range = composition ?? new(intent.Start, intent.Length, editor.CharCount);
        // Selecting the range makes the composition replace it. Over 2 of 5 characters the editor
        // must then hold 3, with the caret at the start.
        if (composition is null) editor.SelectCharRange(range.Start, range.Length);
        editor.HandleCompositionChanged(new(text, text == "" ? [] : [new(0, text.Length, CompositionClauseStyle.Unconverted)], cursor));
        if (!IsActive || !editor.IsComposing || editor.Version != expectedVersion || editor.CharCount != range.BaseCharCount - range.Length
            || !HasSelected(range.Start, range.Start)) return false;
        composition = range;
        return true;
    }

    /// <summary>
    /// A composing field must name the very same range again. Otherwise the length is compared with
    /// what remains after start, before the two are added.
    /// </summary>
    bool Fits(int start, int length) => composition is { } composed
        ? (start, length) == (composed.Start, composed.Length)
        : length <= editor.CharCount - start && IsBoundary(start) && IsBoundary(start + length);

    bool IsBoundary(int index) => index <= editor.CharCount && !editor.SplitsPair(index);

    /// <summary>
    /// Direction is ignored: start 5 and end 2 match a selection at 2 of length 3.
    /// </summary>
    bool HasSelected(int start, int end) => editor.CharSelection == (Math.Min(start, end), Math.Abs(end - start));

    void Reject(int nativeRevision)
    {
        composition = null;
        // This call may end the session, so Answer checks IsActive again.
        if (IsActive && editor.IsComposing) editor.HandleCompositionEnded();
        Answer(nativeRevision, fieldHasText: false);
    }

    void Answer(int nativeRevision, bool fieldHasText)
    {
        if (!IsActive) return;
        var state = editor.CaptureState();
        (lastNativeRevision, snapshot) = (Math.Max(lastNativeRevision, nativeRevision), state);
        // Advanced before sending, so the field gets the new number and intents based on older
        // states are refused.
        AdvanceAuthority();
        GlyphoraNativeInput.ReconcileNativeField(
            sessionId, nativeRevision, authorityRevision, fieldHasText ? null : editor.CaptureText(), state.SelectionStart, state.SelectionEnd);
    }

    void AdvanceAuthority() => authorityRevision = authorityRevision == int.MaxValue
        ? throw new InvalidOperationException("The native field authority revision space is exhausted.")
        : authorityRevision + 1;

    NativeFieldUpdateRequest RequestFor(ProducerConfiguration configuration) => new(
        sessionId, authorityRevision, configuration.Config, configuration.SecureInput, configuration.Shape, configuration.ReadOnly, configuration.CopyAllowed,
        configuration.Presentation);
}
