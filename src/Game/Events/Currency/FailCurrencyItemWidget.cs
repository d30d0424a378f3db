using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

public sealed class FailCurrencyItemWidget : UiComponent
{
    const float FullSize = 150;

    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Glyphora m_currencyCountText = null!, m_noteText = null!;
    [Wired] internal EventsPaletteBindersContainer m_chestBinders = null!;
    internal string m_currencyTextFormat = "+{0}", m_noteKey = "event.at_stake";

    [Inject] EventVisualController VisualController { get; set; } = null!;

    public void ShowWidget(string eventName, int count)
    {
        m_currencyCountText.SetText(Terms.Translate(m_currencyTextFormat, count));
        m_noteText.SetText(Terms.Translate(m_noteKey));
        if (VisualController.GetVisualConfig(eventName) is { } visual)
        {
            (m_iconImage.Sprite, m_currencyCountText.Color) = (visual.CurrencyIcon, visual.TextColor);
            m_iconImage.Node.LocalScale = new(visual.CurrencyReviveSize / FullSize, 1);
        }
        m_chestBinders.InitializeFor(eventName);
    }

    public void ShowPack(RewardData pack)
    {
        m_currencyCountText.SetText(Terms.Translate(m_currencyTextFormat, 1));
        m_iconImage.Sprite = pack.GetPackIcon();
    }
}
