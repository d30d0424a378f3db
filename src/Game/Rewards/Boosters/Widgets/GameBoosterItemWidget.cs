/*
 * Shows one booster from its config. Initialize overwrites picture, disc colour and count, so it
 * can be called again with another config, but it leaves the scale and the disc's visibility as
 * they were last set.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Rewards;

/// <summary>A booster's picture on a disc of its colour, with its count where that is more than one.</summary>
public sealed class GameBoosterItemWidget : PoolableItem
{
    public const float Size = 260;

    [Wired] internal Graphic m_backgroundImage = null!;
    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Node m_countRoot = null!;
    [Wired] internal Glyphora m_countText = null!;

    public BaseGameBoosterConfig? BoosterConfig { get; private set; }

    public void Initialize(BaseGameBoosterConfig config)
    {
        (BoosterConfig, m_iconImage.Sprite, m_backgroundImage.Color) = (config, config.Icon, config.BackgroundColor);
        SetCount(config.Count);
    }

    /// <summary>
    /// Only the disc goes; icon and count stay.
    /// </summary>
    public void SetBackgroundActive(bool isActive) => m_backgroundImage.Enabled = isActive;

    public void SetScale(float scale) => Node.LocalScale = new(scale);

    public void SetCount(int count)
    {
        // A count of 3 reads "+3"; 1, 0 or less hides the badge.
        m_countRoot.ActiveSelf = count > 1;
        m_countText.SetText($"+{count}");
    }
}
