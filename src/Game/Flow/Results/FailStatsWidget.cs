using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Screens.Activities;

namespace Zarnock.Game.Flow;

/// <summary>What of the events goes with a lost level. Where nothing does, it takes no room.</summary>
public sealed class FailStatsWidget : UiComponent
{
    [Wired] internal ActivitySource m_statsContainerActivity = null!;
    internal FailCurrencyContainer[] m_currencyContainers = [];

    public bool HasActiveItems => Array.Exists(m_currencyContainers, static container => container.HasActiveItems);

    public void Show(string levelId)
    {
        foreach (var container in m_currencyContainers) container.ShowWidget(levelId);
        m_statsContainerActivity.SetActive(HasActiveItems);
    }

    public void Hide()
    {
        foreach (var container in m_currencyContainers) container.HideWidget();
    }
}
