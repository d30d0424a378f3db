/*
 * Draws one slot of a crystal curtain from two images with the same sprite, of which the icon is
 * switched on only while the slot isn't locked.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>The place of one key on a curtain.</summary>
public sealed class CrystalWordCurtainItemWidget : UiComponent
{
    [Wired] internal Image m_iconImage = null!, m_hollowImage = null!;
    internal Vector2 m_defaultSize;

    public void SetLockedState(bool isLocked) => m_iconImage.Enabled = !isLocked;
    /// <summary>
    /// Reckoned from the default size each time, so repeated calls don't add up.
    /// </summary>
    public void UpdateSize(SymbolsConfig symbolsConfig) => Rect.SizeDelta = m_defaultSize * symbolsConfig.CrystalWordCurtainItemMultiplier;

    public void UpdateVisualData(CrystalWordCurtainVisualData data)
    {
        m_iconImage.Sprite = m_hollowImage.Sprite = Resources.Load<Sprite>(data.Icon);
        m_iconImage.Color = data.BorderColor;
    }
}
