using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>All that a level has earned, below each other.</summary>
public sealed class ResultCurrencyWidget : UiComponent
{
    internal List<BaseResultCurrencyItemWidget> m_resultCurrencyItemWidgets = [];
    [Wired] internal LayoutRebuilderWidget m_layoutRebuilderWidget = null!;

    public void Initialize(BaseLevelData levelData, int attemptsCount)
    {
        foreach (var item in m_resultCurrencyItemWidgets) item.Initialize(levelData, attemptsCount);
        RebuildInNextFrame().Forget();
    }

    public void DeInitialize()
    {
        foreach (var item in m_resultCurrencyItemWidgets) item.DeInitialize();
    }

    public void ShowWidget()
    {
        foreach (var item in m_resultCurrencyItemWidgets) item.ShowWidget();
        RebuildInNextFrame().Forget();
    }

    public bool HasAnyCurrencyItems() => m_resultCurrencyItemWidgets.Exists(static item => item.IsActive());

    /// <summary>−1 when the items are multiplied differently.</summary>
    public int GetMultiplier() =>
        m_resultCurrencyItemWidgets.Select(static item => item.GetMultiplier()).Distinct().ToArray() is [var multiplier] ? multiplier : -1;

    /// <summary>All at once. The callback comes when the last one has arrived.</summary>
    public void PlayClaimAnimation(Action? endCallback)
    {
        var claimed = m_resultCurrencyItemWidgets.FindAll(static item => item.CanClaimCurrency());
        var left = claimed.Count;
        if (left == 0) endCallback?.Invoke();
        foreach (var item in claimed)
        {
            item.PlayClaimAnimation(() =>
            {
                if (--left == 0) endCallback?.Invoke();
            });
        }
    }

    async Task RebuildInNextFrame()
    {
        await Wait.NextFrame(DestroyToken);
        m_layoutRebuilderWidget.Rebuild();
    }
}
