/*
 * Holds the life cycle shared by the counters above the board: the counts, the slide into and out
 * of view, and the answers given to the end-game and revive flows. Initialize stores the level,
 * lets the subclass fill the counts through InitCurrentCount, puts the counter at its hidden
 * height and slides it in; DeInitialize stops the motion and drops the level's subscriptions. The
 * base AddCount only raises OnCounterChanged, so a subclass that counts has to change CurrentCount
 * and UsedCount itself. EmptyFieldCounter keeps those defaults and so counts nothing.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play.Counters;

public enum EFieldCounterType
{
    None = 0,
    Mistakes = 1,
}

/// <summary>Something above the board that the player has only so much of. What uses it up ends the level, and a revive gives some back.</summary>
public abstract class BaseFieldCounter : UiComponent, IEndGameProcessor, IReviveProcessor
{
    const float ShowDelay = 0.25f;

    /// <summary>What the tutorials light up.</summary>
    [Wired] internal UiRect m_areaTransform = null!;
    internal ReviveMaskData m_reviveMaskData = new();
    internal string m_reviveItemId = "counter_revive_item";
    internal string m_reviveMessageGroupA = "N Mistakes";
    internal bool m_showImmediate, m_hideImmediate;
    internal float m_yShowPosition = -85, m_yShowDuration = 0.25f, m_yHidePosition = 200, m_yHideDuration = 0.2f;
    internal TweenEase m_yShowEase = TweenEase.OutCubic, m_yHideEase = TweenEase.InQuad;

    /// <summary>Raised after every change of the counts.</summary>
    public event Action? OnCounterChanged;

    /// <summary>How much is left.</summary>
    public int CurrentCount { get; protected set; }

    /// <summary>How much is used up and was not given back.</summary>
    public int UsedCount { get; protected set; }
    public bool IsShowed { get; private set; }
    public UiRect AreaTransform => m_areaTransform;
    public ReactiveCommand<IEndGameProcessor> LevelFailedCommand { get; } = new();

    public abstract int MaxCount { get; }
    public abstract EFieldCounterType CounterType { get; }
    public abstract EReviveResourceType ReviveResourceType { get; }
    public virtual EReviveResourceType EndGameResourceType => ReviveResourceType;
    public virtual string AnalyticsReason => "no_lives";
    public virtual string AnalyticsReviveRewardedPlacement => "revive_level";
    /// <summary>
    /// Holds from the start for a counter whose CurrentCount stays 0, such as EmptyFieldCounter.
    /// The base Initialize adds nothing to EndGameProcessors, so a subclass that is to end levels
    /// has to add itself there.
    /// </summary>
    public virtual bool IsLevelEnded => CurrentCount < 1;
    public virtual int Priority => 1;
    public virtual int Order => 1;
    public virtual string ReviveItemId => m_reviveItemId;

    [Inject] protected ReviveProcessorsContainer ReviveProcessors { get; private set; } = null!;
    [Inject] protected EndGameProcessorsContainer EndGameProcessors { get; private set; } = null!;
    [Inject] protected FieldCounterRemoteConfig RemoteConfig { get; private set; } = null!;

    /// <summary>Ends with the level.</summary>
    protected CompositeDisposable Subscriptions { get; } = [];
    protected BaseLevelData? LevelData { get; private set; }

    /// <summary>The level allows a number of mistakes of its own.</summary>
    public virtual void ShowMasterMindAnimation() { }

    public virtual void SetSaveController(BaseSaveController? saveController) { }

    public virtual void Initialize(BaseLevelData levelData)
    {
        // Stored first because InitCurrentCount may need it: MistakesFieldCounter works out its
        // maximum from LevelData.
        LevelData = levelData;
        InitCurrentCount(levelData);
        // Show moves the rect from wherever it stands, so a counter used before has to be put back
        // at the hidden height first.
        SetY(m_yHidePosition);
        Show();
    }

    public virtual void DeInitialize()
    {
        // A sequence still running could otherwise set IsShowed after it was cleared here.
        Tweens.Kill(this);
        Subscriptions.Clear();
        IsShowed = false;
    }

    public virtual void Show()
    {
        if (m_showImmediate)
        {
            ShowImmediate();
            return;
        }
        // Stops a Hide that is still under way, whose last step would set IsShowed to false after
        // this Show. With the default values the counter waits 0.25 s, slides from 200 to −85 in
        // another 0.25 s, and only then, after about 0.5 s, does OnShowed set IsShowed.
        Tweens.Kill(this);
        new Sequence(this).AppendPause(ShowDelay).Append(Rect.MoveYTo(m_yShowPosition, m_yShowDuration).SetEase(m_yShowEase)).Append(OnShowed);
    }

    public void ShowImmediate()
    {
        Tweens.Kill(this);
        SetY(m_yShowPosition);
        OnShowed();
    }

    public virtual void Hide()
    {
        Tweens.Kill(this);
        if (!m_hideImmediate)
        {
            // IsShowed stays true while the counter slides out and turns false only at the end,
            // 0.2 s later by default; the immediate way below clears it at once.
            new Sequence(this).Append(Rect.MoveYTo(m_yHidePosition, m_yHideDuration).SetEase(m_yHideEase)).Append(() => IsShowed = false);
            return;
        }
        SetY(m_yHidePosition);
        IsShowed = false;
    }

    public virtual bool IsRequiredToSpawnItem() => CurrentCount < 1;
    public virtual string GetReviveMessage(int count) => "+" + Terms.Translate(m_reviveMessageGroupA, count);
    public virtual string GetReviveHeader() => Terms.Translate("You've made 3 mistakes!");
    /// <summary>
    /// The amount depends on the counter's type alone: isOffer changes nothing unless a subclass
    /// overrides this.
    /// </summary>
    public virtual int GetReviveCount(bool isOffer) => RemoteConfig.GetReviveAddCount(CounterType);
    public ReviveMaskData GetReviveMaskData() => m_reviveMaskData;

    /// <summary>Gives back as much as was promised.</summary>
    public virtual void ProcessRevive(bool byOffer) => AddCount(GetReviveCount(byOffer));

    /// <summary>
    /// Calls back at once, so a counter without an ending of its own does not hold up the end of
    /// the level.
    /// </summary>
    public virtual void ProcessEndGame(Action endCallback) => endCallback();
    public virtual string GetDefeatText() => "";

    /// <summary>Below 0 uses some up.</summary>
    public virtual void AddCount(int value) => RaiseCounterChanged();

    /// <summary>The player has entered a letter.</summary>
    public virtual void ProcessUserStep(bool isMistake) { }

    protected virtual void InitCurrentCount(BaseLevelData levelData) { }
    protected virtual void PlayReviveAnimation(int count) { }
    protected virtual void PlayMistakesAnimation() { }
    protected virtual void OnShowed() => IsShowed = true;

    protected void RaiseCounterChanged() => OnCounterChanged?.Invoke();

    protected override void OnDestroyed() => Tweens.Kill(this);

    void SetY(float y) => Rect.AnchoredPosition = Rect.AnchoredPosition with { Y = y };
}

/// <summary>For levels in which nothing is counted.</summary>
public sealed class EmptyFieldCounter : BaseFieldCounter
{
    public override int MaxCount => 0;
    public override EFieldCounterType CounterType => EFieldCounterType.None;
    public override EReviveResourceType ReviveResourceType => EReviveResourceType.None;
}
