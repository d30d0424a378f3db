using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>
/// Presses the keys on the screen by those of the computer: letters, the arrows, Tab, and Backspace, which steps back as the left arrow does. Up
/// and down lead to other rows, Home and End to the first and the last free cell, F1 to the rules, and F2, which is in no saying, to a hint.
/// It reaches no further than a pointer: what is disabled, covered or off the screen can't be pressed. But fingers are faster than a board that
/// is still arriving, and than eyes that are to see a lesson come: what they type then waits for the board, in its order.
/// </summary>
abstract class BasePhysicalKeyboard : UiComponent
{
    /// <summary>Seconds after which a key was not meant for what it would press by now.</summary>
    const double Patience = 1;

    /// <summary>Keys, and among them the cells that were clicked while touches were blocked: what follows such a click is meant for its cell.</summary>
    readonly Queue<(InputEvent Key, CellController? Clicked, double Time)> m_pressed = [];

    /// <summary>Typed into the coming of a lesson, for the cell that was selected then.</summary>
    readonly List<InputEvent> m_kept = [];
    CellController? m_keptFor;
    Key m_heldKey;
    StepButtonController? m_heldArrow;

    [Inject(Optional = true)] IRaycastBlockerService? Blocker { get; set; }
    [Inject(Optional = true)] protected BaseFieldController? Field { get; private set; }
    [Inject(Optional = true)] GameplayInfoProvider? Info { get; set; }

    protected override void OnUpdate()
    {
        var input = InputState.Current;
        var now = GameHost.Current.Time.UnscaledNow;
        for (var i = 0; i < input.Events.Count; i++)
        {
            if (input.Events[i] is { Kind: InputEventKind.KeyDown, IsRepeat: false } key) m_pressed.Enqueue((key, null, now));
            else if (FindBlockedClick(input.Events[i]) is { } cell) m_pressed.Enqueue((default, cell, now));
        }
        if (m_kept.Count > 0) PressKept();
        while (m_pressed.TryPeek(out var next) && !MustWait())
        {
            m_pressed.Dequeue();
            if (next.Clicked is { } clicked)
            {
                if (!clicked.IsDestroyed && clicked.IsSelectable() && Field?.ScrollRect.IsInFront() == true) clicked.OnCellClick();
                continue;
            }
            if (now - next.Time >= Patience) continue;
            if (Scene.FindFirst<IExplanation>()?.IsArriving == true) Keep(next.Key);
            else Press(next.Key);
        }
        if (m_heldArrow is not null && !input.IsDown(m_heldKey)) ReleaseArrow();
    }

    protected override void OnDisabled()
    {
        m_pressed.Clear();
        m_kept.Clear();
        ReleaseArrow();
    }

    static Button? Lamp => Scene.FindFirst<BaseHintBehaviour>()?.m_openButton.m_targetButton;

    /// <summary>The keys on the screen can be seen already, but not yet pressed.</summary>
    protected virtual bool IsArriving => false;

    protected abstract StepButtonController? FindArrow(bool isBack);

    /// <summary>What another key presses.</summary>
    protected abstract Button? FindButton(InputEvent input);

    /// <summary>Writes a letter that has no key on the screen.</summary>
    protected virtual bool TryWrite(InputEvent input) => false;

    /// <summary>No modifier but Shift is held.</summary>
    protected static bool IsPlain(InputEvent input) => (input.Modifiers & ~KeyModifiers.Shift) == 0;

    /// <summary>What stands on a key, and then what stands in its place on an English keyboard and on a Russian one: the wrong one may be switched on.</summary>
    protected static IEnumerable<string> LettersOf(InputEvent input)
    {
        if (input.Label != "") yield return input.Label;
        if (input.Key is >= Key.A and <= Key.Z)
        {
            yield return input.Key.ToString();
            yield return $"{"фисвуапршолдьтщзйкыегмцчня"[input.Key - Key.A]}";
        }
        else if (input.Key is >= Key.Comma and <= Key.RightBracket) yield return $"{"бюжэёхъ"[input.Key - Key.Comma]}";
    }

    bool MustWait()
    {
        var isPlaying = false;
        foreach (var flourish in Scene.FindAll<IFlourish>())
        {
            flourish.Finish();
            isPlaying = true;
        }
        if (isPlaying || IsArriving || Blocker?.IsBlocking == true) return true;
        // What has gone from sight still lies over the keys for some frames.
        return this.FindPanelInFront() is { State: PanelState.Hiding or PanelState.Hide } leaving && leaving != Node.FindAbove<AbstractUiPanel>();
    }

    /// <summary>The free cell on which a pointer was let go in vain.</summary>
    CellController? FindBlockedClick(InputEvent input) =>
        input is { Kind: InputEventKind.MouseUp, Button: PointerButton.Primary } or { Kind: InputEventKind.TouchUp }
        && Blocker?.IsBlocking == true && Field?.ScrollRoot.Contains(input.Position) == true
            ? Field.GetCellControllers().Find(cell => cell.IsSelectable() && cell.Transform.Contains(input.Position))
            : null;

    void Keep(InputEvent key)
    {
        if (m_kept.Count == 0) m_keptFor = Field?.PrimarySelectedCell;
        m_kept.Add(key);
    }

    /// <summary>Presses what was kept once the lesson is over, unless that has led the player elsewhere.</summary>
    void PressKept()
    {
        if (Scene.FindFirst<IExplanation>() is not null || MustWait()) return;
        if (Field?.PrimarySelectedCell == m_keptFor) m_kept.ForEach(Press);
        m_kept.Clear();
    }

    void Press(InputEvent input)
    {
        var isBack = input.Key is Key.LeftArrow or Key.Backspace || input.Key == Key.Tab && input.Modifiers == KeyModifiers.Shift;
        if (isBack || input.Key is Key.RightArrow or Key.Tab)
        {
            if (!IsPlain(input) || FindArrow(isBack) is not { } arrow || !arrow.IsWithinReach()) return;
            ReleaseArrow();
            (m_heldKey, m_heldArrow) = (input.Key, arrow);
            arrow.Press();
        }
        else if (input.Key is Key.UpArrow or Key.DownArrow or Key.Home or Key.End or Key.F1)
        {
            if (!IsPlain(input) || FindArrow(isBack: false)?.IsWithinReach() != true) return;
            if (input.Key == Key.F1) Info?.GetGameplayInfo().ShowInfo();
            else if (input.Key is Key.Home or Key.End) Field?.SelectOutermostCell(isLast: input.Key == Key.End);
            else Field?.SelectInNextRow(isUp: input.Key == Key.UpArrow);
        }
        else if ((input.Key == Key.F2 && IsPlain(input) ? Lamp : FindButton(input)) is { } button && button.IsWithinReach()) button.Click();
        else if (!TryWrite(input) && !(LettersOf(input).Any() && FindArrow(isBack: false)?.IsWithinReach() == true)) return;
        // Neither Enter nor a space must press what was last pressed with the mouse.
        EventSystem.Current?.Select(null);
    }

    void ReleaseArrow()
    {
        m_heldArrow?.Release();
        m_heldArrow = null;
    }
}
