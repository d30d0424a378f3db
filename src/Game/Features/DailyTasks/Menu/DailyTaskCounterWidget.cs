/*
 * Shows the score of the tasks and lets points fly to it when it rises. Create builds the nodes
 * and wires the fields, and OnAwake adds the pools and listeners. For a flight, a
 * DailyTaskCounterAwaiter has to be fired before CurrentDisplayIQ is set: OnCounterAwait keeps it,
 * and OnIQCountUpdate uses it up, starting one flight for each item. While points are in the air,
 * m_shownCount lags behind the stored score; the end of the last flight brings them together and
 * calls the callback.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Tells the counter, before the score rises, from where the points will fly to it.</summary>
/// <param name="Callback">Called when the last has landed.</param>
public sealed record DailyTaskCounterAwaiter(IReadOnlyList<DailyTaskCounterAwaiterItem> Items, Color TierColor, Action? Callback = null);

/// <summary>
/// One flight: it starts from the middle of Tag and carries PreparedCount points.
/// </summary>
public readonly record struct DailyTaskCounterAwaiterItem(Node Tag, int PreparedCount);

/// <summary>The score of the tasks among the menu's counters. A tap tells what it means.</summary>
public sealed class DailyTaskCounterWidget : UIAnimatedButtonWidget, IMenuCounterWidget
{
    public const float Width = 250;
    /// <summary>
    /// Both the longest life of a trail's dots and the wait before the trail returns to its pool,
    /// so that the last dot has faded before it is used again.
    /// </summary>
    const float TrailLife = 0.45f;

    [Wired] internal Glyphora m_iqCountText = null!;
    [Wired] internal Node m_targetTag = null!, m_scaleRoot = null!;
    [Wired] internal ParticleSystem m_sparks = null!;
    internal FlyItemLogic m_flyItemLogic = new() { FlyTime = 0.6f, AnimType = TweenEase.InOutSine, ExplosionRadius = new(60), WaitTime = 0.2f, BurstsAlways = true };

    readonly CompositeDisposable m_subscriptions = [];
    readonly ReactiveProperty<bool> m_isCounterActive = new(false);
    TransformPool m_itemsPool = null!, m_wavesPool = null!, m_trailsPool = null!;
    DailyTaskCounterAwaiter? m_lastAwaiter;
    /// <summary>
    /// The number on the label, from which a rise is measured and which is written again when the
    /// language changes.
    /// </summary>
    int m_shownCount;

    public ReadOnlyReactiveProperty<bool> IsCounterActiveReactiveProperty => m_isCounterActive;

    [Inject] DailyTaskProvider Provider { get; set; } = null!;
    [Inject] DailyTaskStorageModel StorageModel { get; set; } = null!;
    [Inject] DailyTaskAnalyticsProvider Analytics { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    public static Node Create(float height)
    {
        var icon = Kit.Icon("spark", UiRect.Box(52, 52, 28, anchor: Anchor.Left), Kit.Gold);
        var pill = Kit.Pill(UiRect.Fill(), icon, Kit.Text("", 40, out var count, FontWeight.Bold, rect: UiRect.Fill(left: 84, right: 22)).OneLine());
        var root = new Node("IQ", rect: UiRect.Box(Width, height)) { new Button { Transition = ControlTransition.None }, pill }.With<DailyTaskCounterWidget>(out var widget);
        icon.Add(RewardTemplates.Sparks(out widget.m_sparks, reach: 0.4f));
        (widget.m_iqCountText, widget.m_targetTag, widget.m_scaleRoot) = (count, icon, pill);
        root.Add(new TutorialTarget { m_tutorialID = LevelLessons.DailyTasks, m_uniqueID = DailyTasksLessonTemplate.Score });
        return root.Lit(Corners.Round);
    }

    public float GetDefaultWidth() => Width;

    public Node GetScaleRoot() => Node;

    public void ForceUpdate() => ShowWidget();

    public override void ShowWidget()
    {
        Node.ActiveSelf = Provider.IsDailyTaskEnabledAndUnlocked;
        m_isCounterActive.OnNext(Node.ActiveSelf);
        // A hidden counter still reports its state above, but its text and scale are left alone.
        if (!Node.ActiveSelf) return;
        // Kept at zero while the lock opens, until OnUnlockEnded lets it pop in. The flag must
        // therefore be set before the start signal is fired, or the counter appears at full size
        // at once.
        m_scaleRoot.LocalScale = Provider.IsUnlockAnimationPlayInProgress.Value ? Vector3.Zero : Vector3.One;
        // Takes the shown score, not the true one, so that points earned since are still missing
        // and can fly in.
        SetCounterText(Provider.GetCurrentDisplayIq());
        base.ShowWidget();
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        m_itemsPool = new(Node, CreatePoint);
        m_wavesPool = new(Node, CreateWave);
        m_trailsPool = new(Node, CreateTrail);
        AddListener(OnOpenInfoPanel);
        SignalBus.Listen<DailyTaskCounterAwaiter>(m_subscriptions, OnCounterAwait);
        SignalBus.Listen<DailyTaskLockAnimationStartedSignal>(m_subscriptions, ShowWidget);
        SignalBus.Listen<DailyTaskLockAnimationEndSignal>(m_subscriptions, OnUnlockEnded);
        Terms.Changed.Add(OnLanguageChanged);
        LifeTimeDisposables.Add(StorageModel.CurrentDisplayIQUpdated.Subscribe(OnIQCountUpdate));
    }

    protected override void OnDestroyed()
    {
        Terms.Changed.Remove(OnLanguageChanged);
        m_subscriptions.Clear();
        m_flyItemLogic.Stop();
        // Stops the delayed returns of trails, too, which EndTrail marks with this widget as their
        // id.
        Tweens.Kill(this);
        base.OnDestroyed();
    }

    void SetCounterText(int count) => m_iqCountText.SetText($"{m_shownCount = count} {Terms.Translate("IQ")}");

    /// <summary>
    /// Uses the number on the label, so that a change of language during a flight does not jump
    /// ahead to the stored score.
    /// </summary>
    void OnLanguageChanged() => SetCounterText(m_shownCount);

    void OnCounterAwait(DailyTaskCounterAwaiter awaiter) => m_lastAwaiter = awaiter;

    void OnUnlockEnded() => m_scaleRoot.DOScale(Kit.PopIn());

    void OnIQCountUpdate(int count)
    {
        var awaiter = m_lastAwaiter;
        // Used once, so that a later change of the score does not repeat old flights.
        m_lastAwaiter = null;
        // With 100 shown, a change to 105 and two items gives two flights. An equal or lower
        // score, or no awaiter, gives none: the number is then set at once, and a callback still
        // runs.
        var flights = count > m_shownCount ? awaiter?.Items.Count ?? 0 : 0;
        if (flights == 0)
        {
            End();
            return;
        }

        // Shared by all flights of this change, so that the sparks and the bump of the counter
        // come with the first point only.
        var (hasLanded, color) = (false, new ParticleColor { Mode = ParticleColorMode.RandomColor, Gradient = new(awaiter!.TierColor, Color.White) });
        foreach (var (tag, points) in awaiter.Items)
        {
            // Each flight has its own queue. The oldest trail is taken out at each landing, which
            // counts on points landing in the order in which they started.
            var (wave, trails) = (m_wavesPool.Rent(), new Queue<ParticleSystemWidget>());
            wave.Position = tag.Rect!.Middle();
            wave.GetComponent<ParticleSystem>()!.StartColor = awaiter.TierColor;
            // The three callbacks handle a landed point, the end of the flight and the start of a
            // point, in this order of arguments; the last one fills the queue that the first one
            // empties.
            m_flyItemLogic.StartFlyItem(new(points, m_targetTag.Rect!.Middle(), tag.Rect!.Middle(), m_itemsPool), landed =>
            {
                EndTrail(trails.Dequeue());
                OnLanded(landed);
            }, () =>
            {
                m_wavesPool.Return(wave);
                // The flights share this count, so whichever ends last, not the one started last,
                // finishes the update.
                if (--flights == 0) End();
            }, item =>
            {
                item.GetComponent<Graphic>()!.Color = awaiter.TierColor;
                trails.Enqueue(StartTrail(item, color));
            });
        }

        void OnLanded(double points)
        {
            // The cast drops fractions: a landing worth 2.5 adds 2. End makes up for what is lost
            // by setting the stored score.
            SetCounterText(m_shownCount + (int)points);
            if (hasLanded) return;
            hasLanded = true;
            m_sparks.StartColor = color;
            m_sparks.Play();
            new Sequence().Append(m_scaleRoot.ScaleTo(1.12f, 0.1f)).Append(m_scaleRoot.ScaleTo(1, 0.2f));
        }

        void End()
        {
            SetCounterText(StorageModel.CurrentDisplayIQ);
            awaiter?.Callback?.Invoke();
        }
    }

    ParticleSystemWidget StartTrail(Node item, ParticleColor color)
    {
        var trail = m_trailsPool.Rent().GetComponent<ParticleSystemWidget>()!;
        trail.SetColor(color);
        trail.SetChaseTransform(item);
        trail.Play();
        return trail;
    }

    /// <summary>What it has left behind fades by itself.</summary>
    void EndTrail(ParticleSystemWidget trail)
    {
        // Lets go of the point first, as that node belongs to a pool and the trail would otherwise
        // go on following it.
        trail.SetChaseTransform(null);
        trail.Stop();
        Tween.After(TrailLife, () => m_trailsPool.Return(trail.Node)).SetId(this);
    }

    static Node CreatePoint() => Kit.Icon("spark", UiRect.Box(52, 52));

    static Node CreateTrail()
    {
        // Does not play by itself because StartTrail first has to set the colour and the node to
        // follow.
        var sparks = new ParticleSystem(new()
        {
            Sprite = Resources.Load<Sprite>("dot"), IsLooping = true, StaysInWorld = true, Rate = 45, Area = new(16, 16), Life = (0.25f, TrailLife), Speed = (10, 50),
            Size = (12, 22), SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }, playsByItself: false);
        return new("Trail") { new ParticleSystemWidget { m_particleEffects = [sparks] }, sparks };
    }

    /// <summary>A ring that spreads over the task that is done.</summary>
    static Node CreateWave() => new("Wave", rect: UiRect.Box(150, 150))
    {
        new ParticleSystem(new()
        {
            Sprite = Resources.Load<Sprite>("ring"), Bursts = [new(0, 1)], Duration = 0.1f, Speed = 0, Life = 0.5f, Size = 150,
            SizeOverLife = AnimationCurve.Straight(0, 0.2f, 1, 1), ColorOverLife = new(Color.White.WithAlpha(0.6f), Color.White.WithAlpha(0)),
        }),
    };

    void OnOpenInfoPanel()
    {
        Analytics.SendSummaryClickEvent("brain_icon");
        UIManager.ShowPanel<DailyTaskInfoPopupPanel>();
    }
}
