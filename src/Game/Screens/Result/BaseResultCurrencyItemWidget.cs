using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;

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
