using System.Numerics;
using System.Text;

namespace Zarnock.Engine.Input;

/// <summary>
/// Keys, mouse and fingers as they are in this frame. A window sends what the player does; a test sends the same by itself.
/// </summary>
public sealed class InputState
{
    /// <summary>Seconds without a letter after which nobody is in the midst of a sentence.</summary>
    const double WritingPause = 1;

    /// <summary>Seconds after which a finger is no longer about to press something: it rests there, as may the hand that holds the screen.</summary>
    const double LongestTap = 0.5;

    /// <summary>Seconds between two fingers that mean one thing. Nobody types so fast.</summary>
    const double Together = 0.06;

    readonly Queue<InputEvent> m_waiting = [];
    readonly List<InputEvent> m_events = [];
    readonly HashSet<Key> m_keys = [], m_keysDown = [], m_keysUp = [];
    readonly List<Touch> m_touches = [];
    readonly StringBuilder m_typed = new();
    readonly ScrollStroke m_stroke = new();
    int m_buttons, m_buttonsDown, m_buttonsUp, m_read;
    bool m_hasAnswered, m_isWriting;
    double m_lastLetter = double.NegativeInfinity, m_lastTouch;

    public static InputState Current { get; set; } = new();

    /// <summary>Everything of this frame, in the order it happened.</summary>
    public IReadOnlyList<InputEvent> Events => m_events;

    /// <summary>False while the player works in another window.</summary>
    public bool HasFocus { get; private set; } = true;

    public KeyModifiers Modifiers { get; private set; }

    public Vector2 MousePosition { get; private set; }
    public Vector2 MouseDelta { get; private set; }
    /// <summary>1 for each notch.</summary>
    public Vector2 ScrollDelta { get; private set; }
    /// <summary>
    /// What the wheel asks of things that lie side by side: 1 is the next one, -1 the one before. A plain wheel turns them, too, and a touchpad
    /// once with each stroke.
    /// </summary>
    public int ScrollStep { get; private set; }
    /// <summary>A pen moves the mouse, too, and tells more about itself here.</summary>
    public PointerContact MouseContact { get; private set; }
    public bool HasMouse { get; set; } = true;

    /// <summary>Fingers in the order they came, including those lifted in this frame.</summary>
    public IReadOnlyList<Touch> Touches => m_touches;

    /// <summary>
    /// While false, a finger that comes ends the touch of the one before it, as on a phone's keyboard: who types with two thumbs has mostly the
    /// next one down before the last is up. Of two that come together, as to scroll, only the first counts.
    /// </summary>
    public bool IsMultiTouchEnabled { get; set; } = true;

    /// <summary>The characters typed in this frame.</summary>
    public string TypedText => m_typed.ToString();

    /// <summary>What an input method is composing, or empty.</summary>
    public string CompositionText { get; private set; } = "";

    public bool IsDown(Key key) => m_keys.Contains(key);
    public bool WentDown(Key key) => m_keysDown.Contains(key);
    public bool WentUp(Key key) => m_keysUp.Contains(key);

    /// <summary>Whether a key went down while exactly these others were held, even if all of it was over within the frame.</summary>
    public bool WentDown(Key key, KeyModifiers modifiers)
    {
        // Asked in every frame, so it must not take memory as a delegate would.
        foreach (var e in m_events)
            if (e.Kind == InputEventKind.KeyDown && !e.IsRepeat && e.Key == key && e.Modifiers == modifiers) return true;
        return false;
    }

    public bool IsDown(PointerButton button) => (m_buttons & 1 << (int)button) != 0;
    public bool WentDown(PointerButton button) => (m_buttonsDown & 1 << (int)button) != 0;
    public bool WentUp(PointerButton button) => (m_buttonsUp & 1 << (int)button) != 0;

    /// <summary>The primary button or a finger.</summary>
    public bool PointerWentUp => WentUp(PointerButton.Primary) || m_touches.Exists(static t => t.Phase == TouchPhase.Ended);

    /// <summary>The player has pressed something in this frame, whatever it was.</summary>
    public bool WentDownAnywhere => m_keysDown.Count > 0 || m_buttonsDown != 0 || m_touches.Exists(static t => t.Phase == TouchPhase.Began);

    /// <summary>A key was hit, or a press has ended: whoever answers to a click does so in this frame, too.</summary>
    public bool HasClickedAnywhere => m_keysDown.Count > 0 || m_buttonsUp != 0 || m_touches.Exists(static t => t.Phase == TouchPhase.Ended);

    /// <summary>The direction that the arrow keys point to. A tap that was over within the frame counts, too.</summary>
    public Vector2 Navigation => new(Share(Key.RightArrow) - Share(Key.LeftArrow), Share(Key.UpArrow) - Share(Key.DownArrow));

    int Share(Key arrow) => IsDown(arrow) || WentDown(arrow) ? 1 : 0;

    /// <summary>Enter. Never a key that types: it would send off what the player writes.</summary>
    public bool SubmitWentDown => WentDown(Key.Return) || WentDown(Key.KeypadEnter);

    /// <summary>
    /// Enter or Space, which press a button. Right after a letter Space is the gap between two words, whatever has come up meanwhile, but for what Tab has led to.
    /// </summary>
    public bool PressWentDown => SubmitWentDown || WentDown(Key.Space) && !m_isWriting;

    /// <summary>Where Tab leads, or none.</summary>
    public MoveDirection TabDirection =>
        WentDown(Key.Tab, KeyModifiers.None) ? MoveDirection.Next : WentDown(Key.Tab, KeyModifiers.Shift) ? MoveDirection.Previous : MoveDirection.None;

    public bool CancelWentDown => WentDown(Key.Escape);

    /// <summary>
    /// While this says so, presses wait in their order for a later frame: what they would meet now is not what the player will see.
    /// </summary>
    public Func<bool>? IsHeldBack { get; set; }

    /// <summary>Says of an event whose turn has come that nobody is to hear of it.</summary>
    public Predicate<InputEvent>? IsDropped { get; set; }

    /// <summary>Something that was sent before waits for its turn: in one frame, a key goes down only once.</summary>
    public bool IsBehind => m_waiting.Count > 0 && IsHeldBack?.Invoke() != true;

    /// <summary>Hands over an event; it counts from the next frame on.</summary>
    public void Send(InputEvent input) => m_waiting.Enqueue(input);

    /// <summary>Takes the next event that writes or edits text: keys, texts and compositions. Each is given out once.</summary>
    public bool TryReadText(out InputEvent input)
    {
        while (m_read < m_events.Count)
        {
            input = m_events[m_read++];
            if (input.Kind is InputEventKind.KeyDown or InputEventKind.Text or InputEventKind.Composition or InputEventKind.CompositionEnd) return true;
        }
        input = default;
        return false;
    }

    /// <summary>Starts a frame with all that was sent since the last one. With the focus goes everything that was held.</summary>
    /// <param name="now">Seconds, from any beginning.</param>
    public void BeginFrame(bool hasFocus = true, double now = 0)
    {
        m_isWriting = now - m_lastLetter < WritingPause;
        m_events.Clear();
        m_keysDown.Clear();
        m_keysUp.Clear();
        m_typed.Clear();
        m_buttonsDown = m_buttonsUp = m_read = 0;
        MouseDelta = ScrollDelta = default;
        m_hasAnswered = false;
        m_touches.RemoveAll(static t => t.Phase is TouchPhase.Ended or TouchPhase.Canceled);
        for (var i = 0; i < m_touches.Count; i++) m_touches[i] = m_touches[i] with { Phase = TouchPhase.Stationary, Delta = default };

        var isHeldBack = IsHeldBack?.Invoke() == true;
        while (m_waiting.TryPeek(out var next) && !(isHeldBack && IsPress(next)) && !MustWait(next))
        {
            if (next.Kind == InputEventKind.TouchDown && !IsMultiTouchEnabled && m_touches.FindIndex(static t => t.Phase < TouchPhase.Ended) is >= 0 and var held)
            {
                var (last, seconds) = (m_touches[held], next.Time - m_lastTouch);
                if (seconds < Together) m_waiting.Dequeue();
                else Apply(InputEvent.Touch(seconds < LongestTap ? InputEventKind.TouchUp : InputEventKind.TouchCancel, last.Finger, last.Position, last.Contact));
                continue;
            }
            m_waiting.Dequeue();
            if (IsDropped?.Invoke(next) == true) continue;
            Apply(next);
            if (next.Kind == InputEventKind.TouchDown) m_lastTouch = next.Time;
            if (next is { Kind: InputEventKind.KeyDown, Key: Key.Tab }) (m_isWriting, m_lastLetter) = (false, double.NegativeInfinity);
            else if (next is { Kind: InputEventKind.KeyDown, Key: >= Key.A and <= Key.Z } or { Kind: InputEventKind.KeyDown, Label: not "" })
                (m_isWriting, m_lastLetter) = (true, now);
        }
        (ScrollDelta, ScrollStep) = m_stroke.Follow(ScrollDelta, now);
        if (HasFocus && !hasFocus) ReleaseAll();
        HasFocus = hasFocus;
    }

    static bool IsPress(InputEvent input) => input is { Kind: InputEventKind.MouseDown or InputEventKind.TouchDown } or { Kind: InputEventKind.KeyDown, IsRepeat: false };

    /// <summary>
    /// A second press of the same button, or the end of a touch just begun, is for the next frame: a slow one swallows no click. So is any
    /// press after a click, Enter, Escape or Tab, which may have led to another screen or field. A movement waits, too, so that a press is met where
    /// it was, and a key for the field that it is pressed into.
    /// </summary>
    bool MustWait(InputEvent next) => m_hasAnswered && IsPress(next) || next.Kind switch
    {
        InputEventKind.MouseDown => WentUp(next.Button),
        InputEventKind.MouseMove => m_buttonsDown != 0,
        InputEventKind.TouchMove => m_touches.Exists(t => t.Finger == next.Finger && t.Phase == TouchPhase.Began),
        InputEventKind.TouchDown => m_touches.Exists(t => t.Finger == next.Finger || !IsMultiTouchEnabled && t.Phase == TouchPhase.Began),
        InputEventKind.TouchUp => m_touches.Exists(t => t.Finger == next.Finger && t.Phase == TouchPhase.Began),
        InputEventKind.KeyDown => !next.IsRepeat && (WentUp(next.Key) || m_buttonsDown != 0),
        _ => false,
    };

    void Apply(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputEventKind.KeyDown:
                Modifiers = input.Modifiers;
                if (m_keys.Add(input.Key)) m_keysDown.Add(input.Key);
                m_hasAnswered |= input.Key is Key.Return or Key.KeypadEnter or Key.Escape or Key.Tab;
                input = input with { Text = TextRules.Clean(input.Text, input.Modifiers) };
                m_typed.Append(input.Text);
                break;
            case InputEventKind.KeyUp:
                Modifiers = input.Modifiers;
                if (m_keys.Remove(input.Key)) m_keysUp.Add(input.Key);
                break;
            case InputEventKind.Text:
                input = input with { Text = TextRules.Clean(input.Text, Modifiers) };
                if (input.Text == "") return;
                m_typed.Append(input.Text);
                if (TryMergeIntoKey(input.Text)) return;
                break;
            case InputEventKind.Composition:
                CompositionText = input.Text;
                break;
            case InputEventKind.CompositionEnd:
                CompositionText = "";
                break;
            case InputEventKind.Wheel:
                ScrollDelta += input.Scroll;
                break;
            case InputEventKind.MouseMove or InputEventKind.MouseDown or InputEventKind.MouseUp:
                ApplyMouse(input);
                break;
            case InputEventKind.TouchDown or InputEventKind.TouchMove or InputEventKind.TouchUp or InputEventKind.TouchCancel:
                ApplyTouch(input);
                break;
        }
        m_events.Add(input);
    }

    /// <summary>A key and the text it typed arrive one after the other; they are one event.</summary>
    bool TryMergeIntoKey(string text)
    {
        if (m_events.Count == 0 || m_events[^1] is not { Kind: InputEventKind.KeyDown, Text: "" } key || TextRules.IsShortcut(key.Modifiers)) return false;
        // Some keypads type digits although Num Lock is off: those are no arrows.
        m_events[^1] = key with { Text = text, Key = key.Key is >= Key.Insert and <= Key.DownArrow ? Key.None : key.Key };
        return true;
    }

    void ApplyMouse(InputEvent input)
    {
        MouseDelta += input.Position - MousePosition;
        MousePosition = input.Position;
        MouseContact = input.Contact;
        var bit = 1 << (int)input.Button;
        if (input.Kind == InputEventKind.MouseDown)
        {
            m_buttonsDown |= bit & ~m_buttons;
            m_buttons |= bit;
        }
        else if (input.Kind == InputEventKind.MouseUp)
        {
            m_buttonsUp |= bit & m_buttons;
            m_buttons &= ~bit;
            m_hasAnswered = true;
        }
    }

    void ApplyTouch(InputEvent input)
    {
        var i = m_touches.FindIndex(t => t.Finger == input.Finger);
        if (i < 0)
        {
            if (input.Kind == InputEventKind.TouchDown) m_touches.Add(new Touch(input.Finger, TouchPhase.Began, input.Position, default, input.Contact));
            return;
        }
        m_hasAnswered |= input.Kind == InputEventKind.TouchUp;
        var touch = m_touches[i];
        var phase = input.Kind switch
        {
            InputEventKind.TouchUp => TouchPhase.Ended,
            InputEventKind.TouchCancel => TouchPhase.Canceled,
            _ when touch.Phase == TouchPhase.Began => TouchPhase.Began,
            _ => TouchPhase.Moved,
        };
        m_touches[i] = touch with { Phase = phase, Position = input.Position, Delta = touch.Delta + input.Position - touch.Position, Contact = input.Contact };
    }

    void ReleaseAll()
    {
        foreach (var key in m_keys) m_keysUp.Add(key);
        m_keys.Clear();
        Modifiers = 0;
        m_buttonsUp |= m_buttons;
        m_buttons = 0;
        for (var i = 0; i < m_touches.Count; i++) m_touches[i] = m_touches[i] with { Phase = TouchPhase.Canceled };
    }
}
