/*
 * Owns the counter on a level's screen and swaps it when another one is asked for.
 * CreateFieldCounter gives the previous counter back to its pool, takes a new one from
 * FieldCounterFactory, hangs it under the container and initializes it with the level. Moves go in
 * through ProcessUserStep, and changes of the counts come out through OnCounterChanged. While
 * there is no counter, the counts read as 0 and the type as None. Show and Hide slide the whole
 * place, apart from the counter's own motion.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play.Counters;

/// <summary>Brings the counter that a level needs, and tells it of every move.</summary>
public class FieldCounterController : UiComponent
{
    [Wired] internal UiRect m_counterContainer = null!;
    [Wired] internal UiRect m_moveRoot = null!;
    internal UiRect? m_reviveMask;
    internal TweenAnchorMoveParameters m_showParameters = new TweenAnchorMoveParameters().Lasting(0.25f, TweenEase.OutCubic);
    internal TweenAnchorMoveParameters m_hideParameters = new TweenAnchorMoveParameters { TargetPosition = new(0, 300) }.Lasting(0.25f, TweenEase.InQuad);

    public event Action? OnCounterChanged;

    public UiRect CounterContainer => m_counterContainer;
    public UiRect? ReviveMask => m_reviveMask;
    public BaseFieldCounter? CurrentFieldCounter { get; private set; }

    /// <summary>For modes that count the time beside the mistakes.</summary>
    public BaseFieldCounter? TimerFieldCounter { get; protected set; }
    public EFieldCounterType CounterType => CurrentFieldCounter?.CounterType ?? EFieldCounterType.None;
    public int CurrentCount => CurrentFieldCounter?.CurrentCount ?? 0;
    public int UsedCount => CurrentFieldCounter?.UsedCount ?? 0;
    public int MaxCount => CurrentFieldCounter?.MaxCount ?? 0;

    [Inject] protected FieldCounterFactory CounterFactory { get; private set; } = null!;

    public void Initialize(BaseLevelData levelData, EFieldCounterType counterType) => CreateFieldCounter(levelData, counterType, isAlternative: false);

    public virtual void CreateFieldCounter(BaseLevelData levelData, EFieldCounterType counterType, bool isAlternative)
    {
        ClearFieldCounter();
        var counter = CurrentFieldCounter = CounterFactory.CreateFieldCounter(counterType, isAlternative);
        counter.Node.SetParent(m_counterContainer.Node, keepWorldPlacement: false);
        // Subscribed before Initialize, so that a change raised while the counter sets itself up
        // is passed on too.
        counter.OnCounterChanged += FireCounterChanged;
        counter.Initialize(levelData);
        // Taken from the counter and not from the argument, because a type without a template gets
        // the empty counter, whose type is None.
        FieldCounterProvider.FieldCounterType = counter.CounterType;
    }

    public void DeInitialize()
    {
        Tweens.Kill(this);
        ClearFieldCounter();
    }

    /// <summary>Called once for each letter that the player entered.</summary>
    public void ProcessUserStep(bool isMistake) => CurrentFieldCounter?.ProcessUserStep(isMistake);

    public virtual void Show(Action? onShown = null)
    {
        Tweens.Kill(this);
        // The id files the tween under this controller, which lets the next Show, Hide or
        // DeInitialize kill it.
        m_moveRoot.DOAnchorPos(m_showParameters).SetId(this).OnComplete(() => onShown?.Invoke());
    }

    public virtual void Hide()
    {
        Tweens.Kill(this);
        m_moveRoot.DOAnchorPos(m_hideParameters).SetId(this);
    }

    public void SetFieldCounter(BaseFieldCounter? counter) => CurrentFieldCounter = counter;

    protected override void OnDestroyed() => DeInitialize();

    void FireCounterChanged() => OnCounterChanged?.Invoke();

    void ClearFieldCounter()
    {
        if (CurrentFieldCounter is not { } counter) return;
        // Cleared before the rest, so that a second call, as when OnDestroyed follows
        // DeInitialize, does not give the same counter back twice.
        CurrentFieldCounter = null;
        if (counter.IsDestroyed) return;
        counter.OnCounterChanged -= FireCounterChanged;
        // The counter lets go of its level before the pool can lend it again.
        counter.DeInitialize();
        CounterFactory.DespawnFieldCounter(counter);
    }
}

/// <summary>For those who ask outside of the level's screen.</summary>
public static class FieldCounterProvider
{
    /// <summary>The kind of the counter that was brought last.</summary>
    public static EFieldCounterType FieldCounterType { get; set; }
}
