/*
 * Holds the keys and arrows of one layout and passes calls on to all of them. Initialize readies
 * the arrows and lays out the keys, and SetKeyboardController then gives each key its symbol and
 * its controller. Deinit undoes the hooks of the keys, and OnShow and OnHide switch the whole
 * group on and off.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>The keys of one language, with the two arrows.</summary>
public sealed class Keyboard : PoolableItem
{
    /// <summary>What stands on the keys, in their order.</summary>
    [Wired] internal string m_symbols = null!;
    [Wired] internal List<KeyboardButtonController> m_buttons = null!;
    [Wired] internal PreviousCellButtonController m_previousCellButtonController = null!;
    [Wired] internal NextCellButtonController m_nextCellButtonController = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal Vector2 m_offsetMin, m_offsetMax;
    internal ManualLayoutGroup[] m_manualLayoutGroup = [];

    /// <summary>
    /// Set after the first layout. The instance may be used again, and its keys need no second
    /// calculation.
    /// </summary>
    bool m_isRebuild;

    public IReadOnlyList<KeyboardButtonController> Buttons => m_buttons;
    public string Symbols => m_symbols;
    public Vector2 OffsetMin => m_offsetMin;
    public Vector2 OffsetMax => m_offsetMax;

    IEnumerable<StepButtonController> Arrows => [m_previousCellButtonController, m_nextCellButtonController];

    public void Initialize()
    {
        foreach (var arrow in Arrows) arrow.SetFade(false);
        ResetSelection();
        if (m_isRebuild) return;
        foreach (var group in m_manualLayoutGroup) group.Recalculate();
        m_isRebuild = true;
    }

    public void SetKeyboardController(BaseKeyboardController controller)
    {
        // Key and symbol are paired by index: the third button gets the third character. There
        // must be at least as many symbols as buttons, or the index runs out of range.
        for (var i = 0; i < m_buttons.Count; i++) m_buttons[i].Init(controller, m_symbols[i]);
        foreach (var arrow in Arrows) arrow.SetKeyboardController(controller);
    }

    public void Deinit()
    {
        foreach (var button in m_buttons) button.Deinit();
    }

    /// <summary>Lets go of all keys.</summary>
    public void ResetSelection()
    {
        foreach (var button in m_buttons) button.ResetSelection();
    }

    public void SetArrowButtonsInteractable(bool isInteractable)
    {
        foreach (var arrow in Arrows) arrow.SetInteractable(isInteractable);
    }

    public void SetArrowButtonsActive(bool isActive)
    {
        foreach (var arrow in Arrows) arrow.Node.ActiveSelf = isActive;
    }

    protected override void OnShow()
    {
        base.OnShow();
        SetVisible(true);
    }

    protected override void OnHide()
    {
        SetVisible(false);
        base.OnHide();
    }

    void SetVisible(bool isVisible)
    {
        m_canvasGroup.Alpha = isVisible ? 1 : 0;
        // Transparency alone would leave hidden keys in the way of the pointer, so raycasts are
        // switched off too.
        m_canvasGroup.IsInteractable = m_canvasGroup.BlocksRaycasts = isVisible;
    }
}
