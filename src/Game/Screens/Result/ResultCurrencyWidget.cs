using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>An amount that a level has earned. When it is claimed, it flies from here to where it is kept.</summary>
public abstract class BaseResultCurrencyItemWidget : UiComponent
{
    [Wired] internal Glyphora m_countText = null!;
    /// <summary>Shows the amount multiplied.</summary>
    internal bool m_isMultiplier;
    internal Node? m_startFlyPoint;
    internal UiRect[] m_rebuildTransforms = [];

    protected BaseLevelData? LevelData { get; private set; }
    protected int AttemptsCount { get; private set; }
    protected string LevelId => LevelData?.GetLevelId() ?? "";

    public abstract bool IsActive();
    public abstract int GetCurrentCount();
    public abstract int GetMultiplier();

    public virtual bool CanClaimCurrency() => IsActive();

    public virtual void Initialize(BaseLevelData levelData, int attemptsCount) => (LevelData, AttemptsCount) = (levelData, attemptsCount);

    public virtual void DeInitialize() { }

    public virtual void ShowWidget()
    {
        Node.ActiveSelf = true;
        foreach (var rect in m_rebuildTransforms) Layout.Rebuild(rect);
    }

    public virtual void UpdateCurrentCount() => m_countText.SetText($"+{GetCurrentCount()}");

    /// <param name="endCallback">Must be called in every case.</param>
    public abstract void PlayClaimAnimation(Action endCallback);
}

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
