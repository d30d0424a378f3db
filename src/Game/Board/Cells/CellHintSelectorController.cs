using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

/// <summary>The colours of the frame that offers a cell to a hint.</summary>
/// <param name="MarkedColor">Of the one that a key would choose. Its number must still be read.</param>
public readonly record struct CellHintSelectorData(Color BackgroundColor, Color OutlineColor, Color MarkedColor);

/// <summary>Marks the cells among which the player chooses one for a hint, and takes the choice.</summary>
public sealed class CellHintSelectorController : CellSelectorController
{
    [Wired] internal Button m_hintButton = null!;
    [Wired] internal Graphic m_backgroundImage = null!, m_outlineImage = null!;
    internal CellHintSelectorData m_defaultData = new(Color.Hex("FBEFD6"), Kit.Gold, Color.Hex("F5DCA6")),
        m_tripleHintData = new(Color.Hex("E6E0F2"), Kit.Plum, Kit.CardColor);

    [Inject] readonly ILevelBoosterCore m_levelBoosterCore = null!;

    public event Action? OnClicked;

    public override void SetSelected(bool isSelected)
    {
        base.SetSelected(isSelected);
        m_canvasGroup.IsInteractable = m_canvasGroup.BlocksRaycasts = isSelected;
        m_hintButton.Node.ActiveSelf = isSelected;
        if (isSelected) UpdateVisual();
    }

    /// <summary>Sets the cell that a key would choose apart from the others.</summary>
    public void SetMarked(bool isMarked) => UpdateVisual(isMarked);

    protected override void OnAwake() => m_hintButton.Clicked += Click;

    protected override void OnDestroyed()
    {
        m_hintButton.Clicked -= Click;
        base.OnDestroyed();
    }

    void Click() => OnClicked?.Invoke();

    void UpdateVisual(bool isMarked = false)
    {
        var data = m_levelBoosterCore.IsBoosterActive(EGameBoosterType.SuperHint) ? m_tripleHintData : m_defaultData;
        (m_backgroundImage.Color, m_outlineImage.Color) = (isMarked ? data.MarkedColor : data.BackgroundColor, data.OutlineColor);
    }
}
