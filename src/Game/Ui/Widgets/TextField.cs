/*
 * Lets the player edit one line of text while the field is selected. Selecting it starts the
 * platform's text input, and OnUpdateSelected then reads the queued input: compositions are only
 * displayed, typed text goes to Write, and other keys go to Edit. Changes by the player go through
 * Write, which applies the filter and the length limit and raises Changed, while the Text setter
 * skips all three. ShowText fills the label, and OnLateUpdate places the marks from its layout.
 * Deselecting or disabling the field ends the editing.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>One line to write in, with a caret, a selection and the clipboard. A text that is too long slides so that the caret stays in sight.</summary>
public sealed class TextField : Selectable, IUpdateSelectedHandler, ISubmitHandler, IDragHandler
{
    const double BlinkTime = 0.5;

    [Wired] internal Glyphora m_label = null!, m_placeholder = null!;
    [Wired] internal Shape m_frame = null!, m_caretMark = null!, m_selectionMark = null!;

    readonly List<Rect> m_bounds = [];
    /// <summary>
    /// The composition is text still being composed: it is shown at the caret but is not part of
    /// m_text until it arrives as typed text.
    /// </summary>
    string m_text = "", m_composition = "";
    // Places in the text. The selection lies between them.
    int m_caret, m_anchor;
    /// <summary>
    /// When the caret last moved. The blinking counts from here, so a caret that has just moved is
    /// visible.
    /// </summary>
    double m_movedAt;

    /// <summary>The player has changed the text.</summary>
    public event Action<string>? Changed;

    /// <summary>The player has pressed Enter.</summary>
    public event Action? Submitted;

    /// <summary>The player has left the field.</summary>
    public event Action? EditingEnded;

    public int MaxLength { get; set; } = int.MaxValue;

    /// <summary>Makes of what is typed or pasted what may stand in the field.</summary>
    public Func<string, string>? Filter { get; set; }

    public bool IsEditing { get; private set; }

    /// <summary>Setting it tells nobody.</summary>
    public string Text
    {
        get => m_text;
        set
        {
            if (m_text == value) return;
            (m_text, m_caret, m_anchor) = (value, value.Length, value.Length);
            ShowText();
        }
    }

    int SelectionStart => Math.Min(m_caret, m_anchor);
    int SelectionEnd => Math.Max(m_caret, m_anchor);

    static IPlatform Platform => GameHost.Current.Platform;
    static double Now => GameHost.Current.Time.UnscaledNow;

    /// <summary>Empties the field as if the player had.</summary>
    public void Clear()
    {
        (m_anchor, m_caret) = (0, m_text.Length);
        // With everything selected, writing nothing deletes it all, and Changed is raised unless
        // the field was already empty.
        Write("");
    }

    /// <summary>Writes what was copied, as one line.</summary>
    public void Paste() => Write(string.Concat(Platform.Clipboard.Text.Trim().ReplaceLineEndings(" ").Where(c => !char.IsControl(c))));

    public override void OnSelect(EventData data)
    {
        base.OnSelect(data);
        (IsEditing, m_movedAt) = (true, Now);
        Platform.TextInput.Start();
        // The control state may be the same as before, but the frame's colour also depends on
        // IsEditing.
        ShowState(CurrentState, isInstant: true);
    }

    public override void OnDeselect(EventData data)
    {
        base.OnDeselect(data);
        EndEditing();
    }

    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        if (!IsEditing || data.Button != PointerButton.Primary) return;
        if (data.ClickCount > 1) (m_anchor, m_caret) = (0, m_text.Length);
        else MoveCaret(PlaceAt(data), selects: InputState.Current.Modifiers.HasFlag(KeyModifiers.Shift));
    }

    public void OnDrag(PointerEventData data)
    {
        if (IsEditing) MoveCaret(PlaceAt(data), selects: true);
    }

    /// <summary>Left and right are the caret's.</summary>
    public override void OnMove(AxisEventData data)
    {
        if (data.Direction is MoveDirection.Up or MoveDirection.Down && m_composition == "") base.OnMove(data);
    }

    public void OnSubmit(EventData data)
    {
        // During a composition Enter does not submit the field.
        if (m_composition == "") Submitted?.Invoke();
    }

    public void OnUpdateSelected(EventData data)
    {
        // IsEditing is asked before each read, because a Changed handler called by Write may end
        // the editing midway.
        while (IsEditing && InputState.Current.TryReadText(out var input))
        {
            if (input.Kind is InputEventKind.Composition or InputEventKind.CompositionEnd)
            {
                m_composition = input.Text;
                ShowText();
            }
            else if (input.Text != "") Write(input.Text);
            else if (m_composition == "") Edit(input);
        }
    }

    protected override void ShowState(ControlState state, bool isInstant)
    {
        m_frame.BorderColor = IsEditing ? Kit.Teal : state == ControlState.Highlighted ? Kit.SoftInk : Kit.Line;
        m_frame.Color = state == ControlState.Disabled ? Kit.UsedUp : Color.White;
    }

    protected override void OnDisabled()
    {
        // Deselecting normally ends the editing through OnDeselect. The call below covers the case
        // without an event system, and otherwise returns at once.
        if (IsEditing) EventSystem.Current?.Select(null);
        EndEditing();
        base.OnDisabled();
    }

    /// <summary>The text is laid out when the frame is drawn: the marks follow it.</summary>
    protected override void OnLateUpdate()
    {
        if (!IsEditing) return;
        // During a composition the caret stands behind the composed text and the anchor before it,
        // so the selection mark covers what is being composed.
        var (caret, anchor) = (XOf(m_caret + m_composition.Length), XOf(m_composition == "" ? m_anchor : m_caret));
        var room = m_label.Node.Parent!.Rect!.Width - m_caretMark.Rect.Width;
        // Moves the text only as far as needed. With room 200, a text 300 wide, the caret at 260
        // and no slide yet, the slide becomes 60, which puts the caret at the right edge. The
        // inner Max keeps the bounds of Clamp in order even if room is negative, and the outer Min
        // leaves no gap behind the end of a text that got shorter.
        var slide = Math.Min(Math.Clamp(-m_label.Rect.AnchoredPosition.X, caret - room, Math.Max(caret, caret - room)), XOf(m_label.Text.Length) - room);
        m_label.Rect.AnchoredPosition = new(-Math.Max(slide, 0), 0);
        m_caretMark.Rect.AnchoredPosition = new(caret, 0);
        m_caretMark.Node.ActiveSelf = (Now - m_movedAt) % (2 * BlinkTime) < BlinkTime;
        m_selectionMark.Rect.AnchoredPosition = new(Math.Min(caret, anchor), 0);
        m_selectionMark.Rect.SetLength(0, Math.Abs(caret - anchor));
        m_selectionMark.Node.ActiveSelf = caret != anchor;

        var area = Rect.GetBounds();
        Platform.TextInput.SetArea(new(UiScreen.ToScreen(new(area.Position, 0)), area.Size * UiScreen.Scale), (caret - slide) * UiScreen.Scale);
    }

    void EndEditing()
    {
        // Both OnDeselect and OnDisabled come here; the check keeps EditingEnded to one call for
        // each editing.
        if (!IsEditing) return;
        (IsEditing, m_composition, m_anchor) = (false, "", m_caret);
        Platform.TextInput.Stop();
        m_caretMark.Node.ActiveSelf = m_selectionMark.Node.ActiveSelf = false;
        m_label.Rect.AnchoredPosition = default;
        ShowText();
        ShowState(CurrentState, isInstant: true);
        // Raised last, so that handlers find the field already at rest and may change it.
        EditingEnded?.Invoke();
    }

    void Edit(InputEvent key)
    {
        var (selects, isCommand) = (key.Modifiers.HasFlag(KeyModifiers.Shift), (key.Modifiers & (KeyModifiers.Ctrl | KeyModifiers.Cmd)) != 0);
        var hasSelection = m_caret != m_anchor;
        switch (key.Key)
        {
            // Without Shift, an arrow key drops a selection by going to its edge on that side, not
            // one step from the caret.
            case Key.LeftArrow: MoveCaret(hasSelection && !selects ? SelectionStart : Before(byWord: isCommand), selects); break;
            case Key.RightArrow: MoveCaret(hasSelection && !selects ? SelectionEnd : After(byWord: isCommand), selects); break;
            case Key.Home: MoveCaret(0, selects); break;
            case Key.End: MoveCaret(m_text.Length, selects); break;
            case Key.Backspace or Key.Delete:
                // With nothing selected, the step to delete becomes the selection. At either end
                // of the text that step is empty and nothing changes.
                if (!hasSelection) m_anchor = key.Key == Key.Delete ? After(byWord: isCommand) : Before(byWord: isCommand);
                Write("");
                break;
            case Key.A when isCommand: (m_anchor, m_caret) = (0, m_text.Length); break;
            case Key.C or Key.X when isCommand && hasSelection:
                Platform.Clipboard.Text = m_text[SelectionStart..SelectionEnd];
                if (key.Key == Key.X) Write("");
                break;
            case Key.V when isCommand: Paste(); break;
        }
    }

    /// <summary>Puts a text in place of the selection, as much of it as fits.</summary>
    void Write(string written)
    {
        written = Filter?.Invoke(written) ?? written;
        var rest = m_text.Remove(SelectionStart, SelectionEnd - SelectionStart);
        // Lengths count UTF-16 units, but the cut falls only where a text element begins. With
        // room for 2, "abc" becomes "ab", while a letter followed by a two-unit emoji keeps just
        // the letter. If the rest is already too long, nothing is written.
        if (written.Length > MaxLength - rest.Length) written = written[..StringInfo.ParseCombiningCharacters(written).LastOrDefault(at => at <= MaxLength - rest.Length)];
        var previous = m_text;
        (m_text, m_composition) = (rest.Insert(SelectionStart, written), "");
        // The caret must move before ShowText, which inserts at the caret and would throw if that
        // lay beyond a shortened text.
        MoveCaret(SelectionStart + written.Length, selects: false);
        ShowText();
        if (m_text != previous) Changed?.Invoke(m_text);
    }

    void MoveCaret(int place, bool selects) => (m_caret, m_anchor, m_movedAt) = (place, selects ? m_anchor : place, Now);

    /// <summary>
    /// By word, from the end of "one two " the trailing space is skipped and the result is 4, the
    /// start of "two". Without an earlier space it is 0.
    /// </summary>
    int Before(bool byWord) => byWord
        ? m_text.AsSpan(0, m_caret).TrimEnd().LastIndexOf(' ') + 1
        : StringInfo.ParseCombiningCharacters(m_text).LastOrDefault(at => at < m_caret);

    int After(bool byWord)
    {
        if (!byWord) return m_caret + StringInfo.GetNextTextElementLength(m_text, m_caret);
        var rest = m_text.AsSpan(m_caret).TrimStart();
        // In "one two three" from place 3, the rest is "two three" with its gap at 3, so the
        // result is 13 - 9 + 3 = 7, just behind "two".
        return rest.IndexOf(' ') is >= 0 and var gap ? m_text.Length - rest.Length + gap : m_text.Length;
    }

    void ShowText()
    {
        // Common spaces at the end of a line take no room.
        m_label.Text = m_text.Insert(m_caret, m_composition).Replace(' ', '\u00A0');
        // The label's text includes the composition, so the placeholder goes as soon as composing
        // begins.
        m_placeholder.Node.ActiveSelf = m_label.Text == "";
    }

    /// <summary>
    /// The label counts codepoints and the field UTF-16 units: codepoint 2 in a letter, an emoji
    /// and a letter is place 3.
    /// </summary>
    int PlaceAt(PointerEventData pointer) => m_text.EnumerateRunes().Take(m_label.HitTestCaret(pointer.Position, null)).Sum(rune => rune.Utf16SequenceLength);

    /// <summary>How far a place of the shown text is from its beginning.</summary>
    float XOf(int place)
    {
        var codepoints = 0;
        // Turns the place back into codepoints, which the label's ranges are counted in.
        foreach (var _ in m_label.Text.AsSpan(0, place).EnumerateRunes()) codepoints++;
        m_label.GetRangeBounds(0, Math.Min(codepoints, m_label.CodepointCount), m_bounds);
        return m_bounds.Count == 0 ? 0 : m_bounds[^1].XMax - m_label.Rect.Rect.XMin;
    }
}
