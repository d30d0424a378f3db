/*
 * Builds the on-screen keys for a level, colours them, and keeps the status of each in step with
 * the cells of the board. Init replaces the keyboard by one from the factory, hands it the visual
 * data, joins its keys to this controller and forces a first status on them. UpdateKeyboardButtons
 * recounts the cells of each letter into m_symbolCellsInfos, which GetSymbolCellsInfo then reads,
 * so the count must come before any lookup. Clicks travel the other way, from a key through the
 * base class to its subscribers. Deinit unhooks the keys, but the keyboard stays until the next
 * Init or until destruction.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>The letters under the board: it brings the keys of the level's language, and shows on them how far each letter is solved.</summary>
public class BaseKeyboardController : AbstractKeyboardController
{
    /// <summary>Reaches as far into the screen as the keys need.</summary>
    [Wired] internal UiRect m_targetTransform = null!;
    [Wired] internal Node m_keyboardParent = null!;
    [Wired] internal Graphic m_backgroundImage = null!;
    /// <summary>Who clicks on and on through the screens before a level has seen the keys by then.</summary>
    internal float m_timeToSee = 1.5f;
    internal Node? m_keyboardDecor;
    internal List<SystemLanguage> m_showDecorForLanguages = [];

    /// <summary>
    /// Filled anew by CollectSymbolCellsInfos before each use. Keys are compared exactly, and the
    /// buttons look up their symbols in lower case, so a value in upper case on a cell would not be
    /// found.
    /// </summary>
    readonly Dictionary<string, KeyboardSymbolCellsInfo> m_symbolCellsInfos = new(StringComparer.Ordinal);
    [Inject] readonly BaseFieldController m_fieldController = null!;
    [Inject] readonly IKeyboardFactory m_keyboardFactory = null!;
    [Inject] readonly KeyboardConfig m_keyboardConfig = null!;
    [Inject] readonly ILevelBoosterCore m_levelBoosterCore = null!;
    Keyboard? m_currentKeyboard;
    KeyboardVisualData? m_keyboardVisualData;
    BaseLevelData? m_levelData;
    (Vector2 Pointer, double Time) m_arrival;

    public UiRect TargetTransform => m_targetTransform;
    public override Vector2 KeyboardOffsetMin => m_currentKeyboard?.OffsetMin ?? default;
    public override Vector2 KeyboardOffsetMax => m_currentKeyboard?.OffsetMax ?? default;
    public IReadOnlyList<KeyboardButtonController> KeyboardButtons => m_currentKeyboard?.Buttons ?? [];

    /// <summary>The pointer still rests where it was before there were keys: a click was meant for the button that they have covered, and is no letter.</summary>
    public bool IsClickedUnseen => InputState.Current is { PointerWentUp: true } input && input.MousePosition == m_arrival.Pointer
        && GameHost.Current.Time.UnscaledNow < m_arrival.Time + m_timeToSee;

    [Inject] KeyboardVisualProvider VisualProvider { get; set; } = null!;

    public override void Init(BaseLevelData levelData, SaveLevelData saveLevelData)
    {
        // The order matters: the keyboard must exist before it is coloured, and the keys need
        // their visual data before the forced update paints them by status.
        m_levelData = levelData;
        var language = levelData.GetCurrentLevelVariant()!.KeyboardLanguage;
        var keyboard = CreateKeyboard(language);
        InitKeyboardDecor(language);
        UpdateKeyboardVisual();
        keyboard.SetKeyboardController(this);
        UpdateKeyboardButtons(forceUpdate: true);
    }

    public override void ShowWidget()
    {
        base.ShowWidget();
        // IsClickedUnseen compares later clicks with this pair. With m_timeToSee at 1.5, a click 1
        // second after this with an unmoved pointer is ignored, while one after 1.6 seconds, or
        // after any movement, counts.
        m_arrival = (InputState.Current.MousePosition, GameHost.Current.Time.UnscaledNow);
    }

    public override void Deinit()
    {
        m_currentKeyboard?.Deinit();
        // Dropped so that the next Init asks the provider again, as the colours may differ by
        // then.
        m_keyboardVisualData = null;
    }

    public KeyboardConfig GetKeyboardConfig() => m_keyboardConfig;

    public Keyboard? GetCurrentKeyboard() => m_currentKeyboard;

    /// <summary>The key of a letter, in any case; null when there is none.</summary>
    public KeyboardButtonController? GetKeyboardButton(string symbol) =>
        m_currentKeyboard?.m_buttons.Find(button => button.Symbol.Equals(symbol, StringComparison.InvariantCultureIgnoreCase));

    /// <summary>The keys whose letters are nowhere on the board.</summary>
    public List<KeyboardButtonController> GetUnusedButtons()
    {
        // The counts may be stale since the last update, so they are taken again before the keys
        // are sifted.
        CollectSymbolCellsInfos();
        return m_currentKeyboard?.m_buttons.FindAll(button => !GetSymbolCellsInfo(button.Symbol).HasAnyCell) ?? [];
    }

    public void SetArrowButtonsInteractable(bool isInteractable) => m_currentKeyboard?.SetArrowButtonsInteractable(isInteractable);

    public void SetArrowButtonsActive(bool isActive) => m_currentKeyboard?.SetArrowButtonsActive(isActive);

    /// <summary>Letters that the level doesn't need are cut away.</summary>
    public bool IsPreBoosterActive() => m_levelData is not null && m_levelBoosterCore.IsBoosterActive(EGameBoosterType.Scissors);

    public override void UpdateKeyboardButtons(bool forceUpdate)
    {
        var isPreBoosterActive = IsPreBoosterActive();
        CollectSymbolCellsInfos();
        foreach (var button in KeyboardButtons) button.SetStatus(StatusOf(button), forceUpdate);

        // The first matching case wins. A letter without cells is Solved under the booster, and
        // otherwise falls to the second case. There, with no cell completed, a key already Solved
        // stays so unless forced. With one of two cells completed the key is Used, or Default if
        // the info reports a hidden number. With both completed it is Solved.
        EKeyStatus StatusOf(KeyboardButtonController button) => GetSymbolCellsInfo(button.Symbol) switch
        {
            { HasAnyCell: false } when isPreBoosterActive => EKeyStatus.Solved,
            { HasCompletedCell: false } => button.KeyboardSymbolStatus == EKeyStatus.Solved && !forceUpdate ? EKeyStatus.Solved : EKeyStatus.Default,
            { HasNotCompletedCell: true, HasHideCellIndex: var isHidden } => isHidden ? EKeyStatus.Default : EKeyStatus.Used,
            _ => EKeyStatus.Solved,
        };
    }

    public override void SetInteractableKeysSymbol(bool isActive)
    {
        foreach (var button in KeyboardButtons) button.SetInteractable(isActive);
    }

    public override void PlayLetterCompleted(string value, Action? endCallback = null)
    {
        var sequence = new Sequence(this);
        // The match is exact, unlike that of GetKeyboardButton, so the value must be in lower
        // case. Keys that are Solved already return null and add nothing; the others play at the
        // same time.
        foreach (var button in KeyboardButtons)
            if (button.Symbol == value && button.PlayLetterCompleted() is { } animation) sequence.Join(animation);
        if (endCallback is not null) sequence.OnComplete(endCallback);
    }

    protected virtual void InitKeyboardDecor(SystemLanguage language) => m_keyboardDecor?.ActiveSelf = m_showDecorForLanguages.Contains(language);

    protected virtual void UpdateKeyboardVisual()
    {
        if (m_currentKeyboard is null) return;
        // Asked for once and kept until Deinit. If the provider has nothing, a default set stands
        // in.
        var data = m_keyboardVisualData ??= VisualProvider.GetVisualData() ?? new();
        m_backgroundImage.Color = data.BackgroundColor;
        foreach (var button in m_currentKeyboard.Buttons) button.InitVisualData(data);
        m_currentKeyboard.m_previousCellButtonController.SetColors(data.StepButtonIconColor, data.StepButtonBackColor);
        m_currentKeyboard.m_nextCellButtonController.SetColors(data.StepButtonIconColor, data.StepButtonBackColor);
    }

    protected override void OnEnabled() => GameHost.Current.FocusChanged.Add(OnFocusChanged);

    protected override void OnDisabled() => GameHost.Current.FocusChanged.Remove(OnFocusChanged);

    protected override void OnDestroyed()
    {
        // The keyboard is handed back first, while this controller's own transforms are still at
        // hand.
        ClearKeyboard();
        base.OnDestroyed();
    }

    void OnFocusChanged(bool hasFocus)
    {
        // The release of a held key may never be reported once the window has lost the focus, and
        // the key would stay lit.
        if (!hasFocus) m_currentKeyboard?.ResetSelection();
    }

    Keyboard CreateKeyboard(SystemLanguage language)
    {
        // The previous keyboard goes first, as m_currentKeyboard holds only one and would
        // otherwise lose track of it.
        ClearKeyboard();
        var keyboard = m_currentKeyboard = m_keyboardFactory.Create(language);
        // Parented before Initialize, which may recalculate the layout groups, so that they are
        // measured in their final place.
        keyboard.Node.SetParent(m_keyboardParent, keepWorldPlacement: false);
        keyboard.Initialize();
        (m_targetTransform.OffsetMax, m_targetTransform.OffsetMin) = (keyboard.OffsetMax, keyboard.OffsetMin);
        return keyboard;
    }

    void ClearKeyboard()
    {
        // Reset even when there is no keyboard, so that no space stays reserved for keys that are
        // gone.
        m_targetTransform.OffsetMin = m_targetTransform.OffsetMax = Vector2.Zero;
        if (m_currentKeyboard is null) return;
        // Initialize doesn't switch the arrows on again, so a keyboard that is reused would come
        // back without them if they had been hidden here.
        m_currentKeyboard.SetArrowButtonsActive(true);
        m_currentKeyboard.Dispose();
        m_currentKeyboard = null;
    }

    void CollectSymbolCellsInfos()
    {
        m_symbolCellsInfos.Clear();
        foreach (var cell in m_fieldController.GetCellControllers())
        {
            if (cell.IsLongWordCell) continue;
            // The reference points into the dictionary, so Add changes the stored entry itself and
            // a new letter starts from the default. It must not be kept past the next insertion,
            // hence a fresh one for each cell.
            ref var info = ref CollectionsMarshal.GetValueRefOrAddDefault(m_symbolCellsInfos, cell.Data.SymbolData.ResultValue, out _);
            info.Add(cell.IsCompleted(), cell.IsHideCellIndex);
        }
    }

    /// <summary>
    /// A letter that was not counted gives the default info, which stands for no cells.
    /// </summary>
    KeyboardSymbolCellsInfo GetSymbolCellsInfo(string symbol) => m_symbolCellsInfos.GetValueOrDefault(symbol);
}
