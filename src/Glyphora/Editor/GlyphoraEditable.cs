using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// Makes the text on its node editable. The editor has the document and its history; caret and selection are those of the
/// <see cref="GlyphoraSelectable"/> beside it, and <see cref="Behaviors"/> make it a field of one kind or another.
/// <code>
/// var editor = new GlyphoraEditable { Text = "Dear &lt;b&gt;Ferryman&lt;/b&gt;," };
/// editor.Behaviors.Add(new LengthLimitBehavior { Limit = 200 });
/// editor.ValueChanged += markup => Save(markup);
/// canvas.Add(new Node("Letter", rect: UiRect.Box(800, 400)) { text, editor });
/// </code>
/// Places are code points of <see cref="ViewText"/> unless they are called chars (UTF-16 units of it) or rendered (code points that are drawn).
/// Edits take effect at once; the events of a change come once in a frame.
/// </summary>
public sealed partial class GlyphoraEditable : Component, ITextDocument, ISavedStateProvider
{
    const string TextKey = "glyphora.text", AnchorKey = "glyphora.anchor", FocusKey = "glyphora.focus", AffinityKey = "glyphora.affinity",
        ScrollXKey = "glyphora.scrollX", ScrollYKey = "glyphora.scrollY";

    // What is edited: the document or, where its markup is to be seen, a view of that.
    readonly AttributedDocument document = new();
    internal readonly MarkupView markupView;
    internal readonly MarkupReveal markupReveal;
    readonly ChromeStyles chromeStyles = new();

    // What changes it.
    internal readonly TextEdits edits;
    internal readonly StyleEdits styleEdits;
    internal readonly TextComposition composition;
    readonly EditorClipboard clipboard;

    // The caret: where it is drawn, where it gets to, and the styles that it stands in.
    internal readonly CaretView caretView;
    readonly CaretMoves moves;
    internal readonly CaretStyles caretStyles;

    // When the editor is at work: in its turn to be edited, and once in a frame.
    readonly EditingTurn turn;
    internal readonly EditorFrame frame;

    readonly BehaviorRunner behaviorRunner;
    GlyphoraSelectable? selectableCache;

    /// <summary>What was selected before there was a node, and so a selectable.</summary>
    TextSelection firstSelection;
    int secureInputCount, newlineSuppressionCount;
    (Rope Text, int Version) judged;

    public GlyphoraEditable()
    {
        markupView = new(this);
        markupReveal = new(this, markupView);
        edits = new(this, document, markupView);
        styleEdits = new(this);
        composition = new(this);
        clipboard = new(this, document, markupView);
        caretView = new(this);
        moves = new(this, markupView, caretView);
        caretStyles = new(this, markupView);
        turn = new(this);
        frame = new(this);
        behaviorRunner = new(this);
    }

    public event Action<ValidationState>? ValidationChanged;

    /// <summary>The keyboard has to be another one.</summary>
    public event Action? InputSessionConfigurationChanged;

    /// <summary>The caret, the selection or the field may be elsewhere on the screen.</summary>
    public event Action? InputGeometryChanged;

    /// <summary>Every edit of the user passes these, which may change or reject it: the place to correct words while somebody types.</summary>
    public OrderedEvent<InputEdit> InputFilter { get; } = new();

    /// <summary>Listeners may give a key an action before the platform's habits do.</summary>
    public OrderedEvent<KeyResolve> KeyResolver { get; } = new();

    public OrderedEvent<KeyboardRequest> KeyboardResolver { get; } = new();

    /// <summary>The selectable on this node, which gets one if it has none.</summary>
    public GlyphoraSelectable Selectable
    {
        get
        {
            if (Exists(selectableCache) || IsDestroyed && selectableCache is not null) return selectableCache;
            selectableCache = GetComponent<GlyphoraSelectable>() ?? Node.AddComponent<GlyphoraSelectable>();
            if (firstSelection != default) selectableCache.SetSelectionInternal(firstSelection, SelectionEvents.Programmatic);
            firstSelection = default;
            return selectableCache;
        }
    }

    public GlyphoraBase? TextComponent => Exists(field) ? field : field = IsAttached ? GetComponent<GlyphoraBase>() : null;

    /// <summary>The text as markup: any text with the same styles shows what the editor does. Setting it forgets the history.</summary>
    public string Text
    {
        get => document.IsInitialized ? document.SourceText : "";
        set => SetText(value);
    }

    /// <summary>The text without markup, and with what is being composed.</summary>
    public string VisibleText => composition.Overlay.IsActive
        ? document.Text.ToString().Insert(
            document.Text.CodepointToCharIndex(markupView.ToDocument(composition.Overlay.InsertionCodepoint)), composition.Overlay.Text)
        : document.Text.ToString();

    /// <summary>The text without markup, whatever is shown of that: what is limited, counted and validated.</summary>
    public ITextDocument PlainText => document.Text;

    /// <summary>What is being edited: the text without markup, or the markup where that is shown.</summary>
    internal Rope ViewText => markupView.Text;

    /// <summary>Until the editor is shown, its text may still be the component's.</summary>
    int LastPosition => document.IsInitialized ? CodepointCount : Utf16.CountCodepoints(TextComponent?.Text);

    internal AttributedDocument Document => document;
    internal UndoStack History => edits.History;

    public int CodepointCount => ViewText.CodepointCount;
    public int CharCount => ViewText.CharCount;
    public int Version { get; internal set; }

    /// <summary>Identifies the state of <see cref="ViewText"/>: equal as long as that hasn't changed.</summary>
    internal (object? Storage, int Version) TextStorageStamp => (ViewText, ViewText.Version);

    public TextSelection Selection => (IsAttached ? Selectable.Selection : firstSelection).Clamp(LastPosition);
    public int SelectionStart => Selection.Start;
    public int SelectionEnd => Selection.End;
    public string SelectedText => this.Read(SelectionStart, SelectionEnd);

    public int CaretPosition
    {
        get => Selection.Focus;
        set => MoveCaretTo(value);
    }

    /// <summary>The text can be selected and copied only.</summary>
    public bool ReadOnly { get; set => Configure(ref field, value); }

    public bool CopyBlocked { get; set => Configure(ref field, value); }
    public bool IsCopyAllowed() => !CopyBlocked;
    public bool SecureInput => secureInputCount > 0;
    public bool AcceptsNewlines => newlineSuppressionCount == 0;

    /// <summary>An address that is copied from two lines has two words there; a password has no space that nobody has set.</summary>
    internal LineEnds LineEndsOf(string reason) =>
        AcceptsNewlines ? LineEnds.Kept : reason is EditReasons.Paste && !IsSecret ? LineEnds.Joined : LineEnds.Dropped;

    /// <summary>What a <see cref="LengthLimitBehavior"/> keeps to, for those who show it.</summary>
    public LengthLimit LengthLimit { get; set; }

    public ValidationState Validation { get; private set; }

    /// <summary>What was said of the text was said of the one that it is now.</summary>
    internal bool IsValidationCurrent => Validation.IsValid || judged == (document.Text, document.Text.Version);

    /// <summary>The character that is shown in place of every other, as for a password; 0 for none.</summary>
    internal int DisplayMaskCodepoint
    {
        get;
        set
        {
            field = value;
            edits.FollowSecrecy();
            MarkTextDirty();
        }
    }

    internal bool IsMasked => DisplayMaskCodepoint != 0;

    /// <summary>Whether it can be read at the moment or not: a secret is plain text, without markup and styles.</summary>
    internal bool IsSecret => IsMasked || SecureInput;

    public int CopyCodepointRange(int startCodepoint, int codepointCount, Span<char> destination) =>
        ViewText.CopyCodepointRange(startCodepoint, codepointCount, destination);

    public int GetCodepointAt(int codepointIndex) => ViewText.GetCodepointAt(codepointIndex);
    public int CopyTextTo(Span<char> destination) => ViewText.CopyTo(destination);
    public bool TextEquals(ReadOnlySpan<char> text) => ViewText.ContentEquals(text);

    public void SetValidation(ValidationState state)
    {
        judged = (document.Text, document.Text.Version);
        if (state == Validation) return;
        Validation = state;
        ValidationChanged?.Invoke(state);
    }

    /// <summary>Asks for a keyboard that neither shows nor learns what is typed, until <see cref="ReleaseSecureInput"/>.</summary>
    public void RequireSecureInput()
    {
        Take(ref secureInputCount);
        edits.FollowSecrecy();
    }

    public void ReleaseSecureInput()
    {
        Release(ref secureInputCount, "Secure input requirements are unbalanced.");
        edits.FollowSecrecy();
    }

    /// <summary>
    /// Until <see cref="ReleaseNewlineSuppression"/>, Enter submits, and no line break gets in: between two words that are pasted it becomes a space, and out of
    /// what is typed it is dropped. Only a text that is set as a whole keeps its own.
    /// </summary>
    public void SuppressNewlines() => Take(ref newlineSuppressionCount);
    public void ReleaseNewlineSuppression() => Release(ref newlineSuppressionCount, "Newline suppression is not active.");

    public void NotifyInputSessionConfigurationChanged() => InputSessionConfigurationChanged?.Invoke();

    internal void ResolveKeyboardRequest(ref KeyboardRequest request) => KeyboardResolver.Invoke(ref request);

    /// <summary>While the editor has the focus, its view follows. Otherwise, see <see cref="GlyphoraBase.ScrollToCodepoint"/>.</summary>
    public void MoveCaretTo(int index) => Select(index, index);

    /// <summary>Selects a range and scrolls to it, also while another field has the focus, as that of a search.</summary>
    public void Select(int start, int end)
    {
        moves.ForgetColumn();
        var isOther = TrySelect(new(start, end), SelectionEvents.Programmatic);
        // Also where the editor isn't shown yet, and follows no selection.
        caretView.ShowsRange = !Selection.IsCollapsed;
        if (isOther)
        {
            History.BreakCoalescing();
            MarkSelectionDirty();
        }
        // A search may find the same place again, after the user has scrolled away.
        else if (caretView.ShowsRange) frame.ShowSelection();
    }

    public void SelectAll()
    {
        TrySelect(new(0, int.MaxValue), SelectionEvents.All);
        History.BreakCoalescing();
        MarkSelectionDirty();
    }

    /// <summary>Writes the text, its selection and where it is scrolled to; of a secret only the last.</summary>
    public void SaveState(IDictionary<string, object?>? bundle)
    {
        if (bundle is null) return;
        if (!SecureInput)
        {
            bundle[TextKey] = Text;
            (bundle[AnchorKey], bundle[FocusKey], bundle[AffinityKey]) = (Selection.Anchor, Selection.Focus, (int)Selection.Affinity);
        }
        (bundle[ScrollXKey], bundle[ScrollYKey]) = (-(TextComponent?.DocumentLeft ?? 0), TextComponent?.DocumentTop ?? 0);
    }

    /// <summary>Takes what it finds; an entry of another type counts as missing.</summary>
    public void RestoreState(IReadOnlyDictionary<string, object?>? bundle)
    {
        if (bundle is null) return;
        if (bundle.GetValueOrDefault(TextKey) is string text) SetTextProgrammatic(text, reason: EditReasons.Restore);

        var (anchor, focus) = (bundle.GetValueOrDefault(AnchorKey) as int?, bundle.GetValueOrDefault(FocusKey) as int?);
        var affinity = bundle.GetValueOrDefault(AffinityKey) is (int)CaretAffinity.Upstream ? CaretAffinity.Upstream : CaretAffinity.Downstream;
        if (anchor is not null || focus is not null)
            StoreSelection(new TextSelection(anchor ?? 0, focus ?? 0, affinity).Clamp(CodepointCount), SelectionEvents.Restore);

        if ((Number(ScrollXKey), Number(ScrollYKey)) is not ({ } x, { } y)) return;
        frame.ScrollTo(-x, y);

        double? Number(string key) => bundle.GetValueOrDefault(key) switch { double value => value, float value => value, _ => null };
    }

    /// <summary>Moves the selection, unless somebody objects. Tells whether it is another one.</summary>
    internal bool TrySelect(TextSelection selection, string userEvent)
    {
        if (IsAttached) return Selectable.SetSelection(selection.Anchor, selection.Focus, selection.Affinity, userEvent);
        (var before, firstSelection) = (firstSelection, selection.Clamp(int.MaxValue));
        return firstSelection != before;
    }

    /// <summary>Moves the selection without anybody being asked.</summary>
    internal void StoreSelection(TextSelection selection, string userEvent)
    {
        if (IsAttached) Selectable.SetSelectionInternal(selection, userEvent);
        else firstSelection = selection;
    }

    void Configure(ref bool setting, bool value)
    {
        if (setting == value) return;
        setting = value;
        NotifyInputSessionConfigurationChanged();
    }

    void Take(ref int count)
    {
        if (++count == 1) NotifyInputSessionConfigurationChanged();
    }

    void Release(ref int count, string unbalanced)
    {
        if (count == 0) throw new InvalidOperationException(unbalanced);
        if (--count == 0) NotifyInputSessionConfigurationChanged();
    }
}
