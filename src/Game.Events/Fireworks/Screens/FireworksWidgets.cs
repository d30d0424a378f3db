/*
 * Holds the moving parts of the event: the crate of rockets, the row of marks, the text with its
 * countdown, the line on a level's result and the button in the menu. Crate and marks take a last
 * and a current count, set at once what was seen before and animate only the rest. Their tweens
 * carry the widget as id, so a new call or the widget's end can stop them. The other widgets take
 * their numbers from the data model, the provider and the module.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>The crate that fills with rockets as levels are won. When it is full, the sky lights up.</summary>
public sealed class FireworksBoxWidget : UiComponent
{
    const float FirstDelay = 0.35f, Interval = 0.2f, DropHeight = 160;

    [Wired] internal Node[] m_fireworks = null!;
    [Wired] internal Node m_crate = null!, m_lights = null!;
    [Wired] internal ParticleSystem m_sparks = null!;

    /// <summary>The crate and all that is in it.</summary>
    [Wired] internal CanvasGroup m_load = null!;

    /// <summary>
    /// Works through transparency and leaves the nodes active, so that PlayFirstOpenAnimation can
    /// fade the crate in.
    /// </summary>
    public bool IsCrateShown { set => m_load.Alpha = value ? 1 : 0; }

    public void ShowInstant(int current, int max)
    {
        foreach (var (index, firework) in m_fireworks.Index()) firework.ActiveSelf = IsEarned(index, current, max);
        m_lights.ActiveSelf = current >= max;
    }

    /// <summary>Those that were earned since the last look drop in.</summary>
    public void PlayAnimation(int last, int current, int max)
    {
        // Running tweens are completed, not just dropped: the positions read below are taken as
        // the places of rest, and a rocket caught in mid-air would keep its offset for good.
        Tweens.Kill(this, complete: true);
        // The smaller of the two is taken, so that a last count above the current one shows no
        // rocket that is not earned. While it is below max the lights go off, too, and are left to
        // PlayActivateAnimation.
        ShowInstant(Math.Min(last, current), max);
        var sequence = new Sequence(this).AppendPause(FirstDelay);
        // One level can bring several rockets. With 6 rockets and a max of 3, going from 1 to 2
        // picks indexes 2 and 3, as (index + 1) * 3 must not exceed 2 * 6; indexes 0 and 1 are
        // already on.
        foreach (var firework in m_fireworks.Where((firework, index) => !firework.ActiveSelf && IsEarned(index, current, max)).ToList())
        {
            // Kept before the rocket is lifted by DropHeight, as this is where the move has to
            // end.
            var place = firework.Rect!.AnchoredPosition;
            firework.Rect.AnchoredPosition += new Vector2(0, DropHeight);
            // A rocket is turned on only when its own fall begins; until then it waits above its
            // place unseen.
            sequence.Append(() => firework.ActiveSelf = true).Append(firework.Rect.MoveTo(place, Interval).SetEase(TweenEase.InQuad))
                .Append(m_crate.PunchScale(new(0.05f), Interval, vibrato: 1));
        }

        // Only the look in which the goal is crossed gets the show: 2 to 3 of 3 plays it, while 3
        // to 3 has the lights on from ShowInstant already.
        if (last < max && current >= max) sequence.Append(PlayActivateAnimation);
    }

    /// <summary>The crate is set down, once the rules are out of the way.</summary>
    public void PlayFirstOpenAnimation()
    {
        Tweens.Kill(this, complete: true);
        (IsCrateShown, m_load.Rect.AnchoredPosition) = (false, new(0, DropHeight));
        // The fade is joined to the fall and takes half its time, so the crate is fully visible
        // before it lands. The punch comes after the landing, wider and flatter first.
        new Sequence(this).AppendPause(Interval)
            .Append(m_load.Rect.MoveYTo(0, 0.3f).SetEase(TweenEase.InQuad)).Join(m_load.FadeTo(1, 0.15f))
            .Append(m_crate.PunchScale(new(0.06f, -0.06f, 0), 0.3f, vibrato: 2));
    }

    /// <summary>
    /// The sequences call back into nodes of this widget, so they must not outlive it.
    /// </summary>
    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>However many levels it takes, the last rocket comes with the last of them.</summary>
    bool IsEarned(int index, int progress, int max) => (index + 1) * max <= progress * m_fireworks.Length;

    void PlayActivateAnimation()
    {
        m_lights.PopIn();
        m_sparks.Play();
    }
}

/// <summary>A mark for each level that the booster takes.</summary>
public sealed class FireworksMarksWidget : UiComponent
{
    const float Interval = 0.2f;

    /// <summary>
    /// Inactive children are left out and take no index, so the index of a mark is the number of
    /// its level, counted from 0. The query walks the children anew at each use.
    /// </summary>
    IEnumerable<Shape> Marks => Node.Children.Where(mark => mark.ActiveSelf).Select(mark => mark.GetComponent<Shape>()!);

    /// <summary>Those that were won since the last look light up one after the other.</summary>
    public void Show(int last, int current, int max)
    {
        // Also ends the endless loop of ShowWarning, which runs under the same id. Colours left
        // halfway are set anew below.
        Tweens.Kill(this);
        Node.SetChildrenCount(max, static () => Kit.Box(UiRect.Box(10, 30), Kit.Track, Corners.Round));
        var sequence = new Sequence(this).AppendPause(2 * Interval);
        foreach (var (index, mark) in Marks.Index())
        {
            // With last 1, current 3 and max 5, mark 0 is gold at once, marks 1 and 2 turn gold in
            // turn, and 3 and 4 stay pale. If last is above current, only the current ones are
            // gold and nothing is animated.
            mark.Color = index < Math.Min(last, current) ? Kit.Gold : Kit.Track;
            if (index >= last && index < current) sequence.Append(mark.ColorTo(Kit.Gold, Interval)).Join(mark.Node.PunchScale(new(0.15f), Interval, vibrato: 1));
        }
    }

    /// <summary>They go out from the last to the first, again and again: this is about to be lost.</summary>
    public void ShowWarning(int current, int max)
    {
        // With the same count for last and current nothing is new, so this only lays out the marks
        // and colours them.
        Show(current, current, max);
        var lit = Marks.Take(current).Reverse().ToList();
        // With no mark lit the sequence would be two pauses repeated without end.
        if (lit is []) return;

        var sequence = new Sequence(this).AppendPause(0.6f);
        foreach (var mark in lit) sequence.Append(mark.ColorTo(Kit.Coral, Interval / 2)).Append(mark.ColorTo(Kit.Track, Interval / 2));
        // -1 repeats for ever, so only a kill by this id stops it, as Show and OnDestroyed do.
        sequence.AppendPause(0.6f).SetLoops(-1);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

public sealed class FireworksProgressWidget : UiComponent
{
    [Wired] internal FireworksMarksWidget m_marks = null!;
    [Wired] internal Glyphora m_goalText = null!, m_timerText = null!;
    [Wired] internal Slider m_timerProgressBar = null!;

    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    /// <summary>The countdown of a booster that has just been lit takes the marks' place once they are all there.</summary>
    public void PlayAnimation()
    {
        // A delayed ShowBar from an earlier call would otherwise hide the marks in the middle of
        // the new show.
        Tweens.Kill(this);
        var (stored, goal) = (Model.Data, Provider.GetLevelsToActivateBooster());
        m_marks.Show(stored.LastShownProgress, stored.CurrentProgress, goal);
        m_goalText.SetText(stored.IsBoosterActive
            ? Terms.Translate("fireworks.lit", Provider.GetRevealCharactersCount())
            : Terms.Translate("fireworks_target", goal - stored.CurrentProgress));

        // Whether the text is active is also the switch for OnUpdate, which does nothing while it
        // is off.
        var isCountingDown = m_timerText.Node.ActiveSelf = stored.IsBoosterActive && Provider.IsTimedBooster();
        var hasNews = stored.LastShownProgress < stored.CurrentProgress;
        ShowBar(isCountingDown && !hasNews);
        // One new mark is done after 0.4 + 0.2 = 0.6 seconds, so the row is seen for as long again
        // before the bar replaces it.
        if (isCountingDown && hasNews) Tween.After(1.2f, () => ShowBar(true)).SetId(this);
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        if (!m_timerText.Node.ActiveSelf || Provider is null) return;

        var left = Provider.GetBoosterDuration();
        if (m_timerText.SetTimerText(left)) m_timerProgressBar.Value = (float)left.TotalMinutes / Provider.GetBoosterDurationMinutes();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void ShowBar(bool isShown) => (m_timerProgressBar.Node.ActiveSelf, m_marks.Node.ActiveSelf) = (isShown, !isShown);
}

/// <summary>On the result of a level that has counted towards the booster.</summary>
public sealed class FireworksResultProgressWidget : EventResultItemWidget
{
    [Inject] IFireworksModule Module { get; set; } = null!;
    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    protected override (int Current, int Goal) Progress => (Model.Data.CurrentProgress, Provider.GetLevelsToActivateBooster());
    /// <summary>
    /// The fallback to 0 only satisfies the type while the widget is on show, as CanShow refuses a
    /// null.
    /// </summary>
    protected override int CountBeforeLevel => Module.ProgressBeforeLevel ?? 0;

    public static FireworksResultProgressWidget Create()
    {
        var item = new FireworksResultProgressWidget();
        item.Build("rocket", Kit.Icon("spark", UiRect.Box(56, 56, -30, anchor: Anchor.Right), Kit.Gold));
        return item;
    }

    /// <summary>The level that lights the booster is shown, too.</summary>
    public override bool CanShow() => Module.ProgressBeforeLevel is not null;
}

/// <summary>The event's button in the menu. It is gold while the booster is lit.</summary>
public sealed class OpenFireworksWidget : BaseEventEnterButtonWidget
{
    [Wired] internal Shape m_ground = null!;

    [Inject] IFireworksModule Module { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);
        m_eventTimerWidget.OnTimerExpired += UpdateView;
        // A reactive property hands over its present value on subscribing, so this can set the
        // view right away and has to follow the base call. Without event data there is nothing to
        // draw.
        LifeTimeDisposables.Add(Module.IsBoosterActive.Subscribe(_ =>
        {
            if (GetEventData() is { } data) SetEventStartedView(data);
        }));
    }

    /// <summary>Its time is that of the booster, while that is the sooner over.</summary>
    protected override void SetEventStartedView(EventStorageData data)
    {
        base.SetEventStartedView(data);
        // Asked before the booster, so an event that is over gets neither the gold nor the
        // booster's countdown.
        if (Provider.IsExpired)
        {
            m_eventTimerWidget.Stop(Terms.Translate("Finished"));
            m_ground.Color = Kit.SoftInk;
            return;
        }
        var isLit = Module.IsBoosterActive.CurrentValue;
        m_ground.Color = isLit ? Kit.GoldEdge : Kit.Plum;
        // A booster that ends at 14:00 in an event that ends at 18:00 takes over the timer; one
        // that would end at 20:00, or has no end, leaves it as the base class set it.
        if (isLit && Provider.GetBoosterEnd() is { } end && end < data.EndDateTime) m_eventTimerWidget.Begin(end);
    }

    protected override void OnOpenEventPanel()
    {
        if (GetEventData() is null) return;

        // Taken out of the stack first, so that a waiting event panel does not come on top of the
        // one opened by hand.
        Panels.RemoveFromStack(EventName, EEventResourcesType.EventPanel);
        if (Provider.IsExpired) Panels.ShowEventFinishPanel(EventName, EventId);
        else Panels.ShowEventPanel(EventName, EventId);
    }
}

public sealed class FireworksEnterProgressWidget : BaseEventEnterProgressWidget
{
    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    public override void ShowWidget(EventStorageData data) => UpdateProgressView(Model.Data.CurrentProgress, Provider.GetRemoteData(data.EventId).LevelsToActivateBooster);
    /// <summary>
    /// Here is only an entry of the schedule, so the count is 0 and the stored progress is not
    /// asked; the goal comes from the data of that entry's own event.
    /// </summary>
    public override void PreInitialize(EventScheduleData entry) => UpdateProgressView(0, Provider.GetRemoteData(entry.EventId).LevelsToActivateBooster);
}

sealed class OpenFireworksTemplate : Template<OpenFireworksWidget>
{
    protected override Node Build(OpenFireworksWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new FireworksEnterProgressWidget(), EventEnterButtonTemplates.Sign("rocket"));
        // The tile's own shape is what SetEventStartedView colours later, so the tile has to have
        // one.
        widget.m_ground = tile.GetComponent<Shape>()!;
        return tile;
    }
}
