using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>Tells by how much a result is multiplied. A single one needs no telling.</summary>
public sealed class ResultMultiplierLabelWidget : UiComponent
{
    [Wired] internal Glyphora m_multiplierText = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    public void Initialize(int multiplier)
    {
        m_multiplierText.SetText($"x{multiplier}");
        m_canvasGroup.Alpha = multiplier < 2 ? 0 : 1;
    }
}
