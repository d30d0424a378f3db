/*
 * Poses a player and six rivals on a winding row of stones and plays the hop that belongs to one
 * win. Create builds the picture and an animator whose clips call Pose with a share from 0 to 1.
 * Show picks the clip from the tournament data and holds it at its start or end; Play lets it run
 * from there. The names from GetStateName must match those added in CreateStates, or Show would
 * ask for a state that is not there.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Streak;

/// <summary>
/// Ten stepping stones across the harbour, with the prize on the far side. Each win is a state of its animator, in which the player hops on
/// with the rivals who stay in, and the others go under.
/// </summary>
public sealed class StreakTournamentArena : UiComponent
{
    const string Prefix = "streak tournament players-";
    /// <summary>Seconds.</summary>
    public const float HopTime = 1.7f;

    const float RivalSize = 76;
    /// <summary>
    /// GetStateName and CreateStates write "9" and "10" out by hand, so a change of this count
    /// means changing them too.
    /// </summary>
    const int Steps = StreakTournamentRemoteConfig.StreakCountToComplete;

    /// <summary>Where the rivals stand around the player.</summary>
    static readonly Vector2[] s_places = [new(-78, 26), new(78, 26), new(-40, 76), new(40, 76), new(-112, 84), new(112, 84)];

    [Wired] internal Animator m_animator = null!;
    [Wired] internal Node m_youInfoRoot = null!;
    [Wired] internal UiRect m_player = null!;
    /// <summary>
    /// In the order of s_places, which Pose reads with the same index.
    /// </summary>
    [Wired] internal UiRect[] m_rivals = null!;

    /// <summary>The last two wins look different by how many drop out with them.</summary>
    public static string GetStateName(int streak, int eliminated, bool isPreLastEliminated) => Prefix + (streak, isPreLastEliminated, eliminated) switch
    {
        ( < Steps - 1, _, _) => $"{Math.Max(streak, 1)}",
        (Steps - 1, _, _) => eliminated < 1 ? "9" : "9-1",
        (_, false, 0) => "10",
        (_, false, _) => eliminated is 1 or 2 ? $"10-{eliminated}" : "10-3",
        (_, true, 0) => "10(3)",
        (_, true, _) => eliminated == 1 ? "10(3)-1" : "10(3)-2",
    };

    /// <summary>Stands still before the last win, or after it.</summary>
    public void Show(StreakTournamentData data, bool isBefore)
    {
        m_animator.Speed = 0;
        // With 4 wins the state is "4": time 0 puts the player on stone 3, time 1 on stone 4. With
        // no wins the name is still "1", so it has to stay at time 0, on the starting stone.
        m_animator.Play(GetStateName(data.WinStreakCount, data.PreviousBotsCount - data.BotsCount, data.IsPreLastEliminated), isBefore || data.WinStreakCount < 1 ? 0 : 1);
    }

    public void Play() => m_animator.Speed = 1;

    /// <summary>Tells a newcomer which of all these they are.</summary>
    public void PointOutPlayer()
    {
        (m_youInfoRoot.ActiveSelf, m_youInfoRoot.LocalScale) = (true, Vector3.Zero);
        m_youInfoRoot.DOScale(Kit.PopIn()).SetId(this).OnComplete(() =>
            new Sequence(this).AppendPause(1.5f).Append(m_youInfoRoot.PunchScale(new(0.12f), 0.5f, vibrato: 3)).SetLoops(-1));
    }

    /// <summary>
    /// The pulse of PointOutPlayer loops without end, so it has to be stopped here.
    /// </summary>
    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>From the middle. The way winds from the lower left to the top.</summary>
    static Vector2 GetStone(int step) => new(-290 * MathF.Cos(step * MathF.PI / 4), -500 + step * 90);

    /// <summary>
    /// Rivals are split by index: the first ones stay and hop on, the next ones leave, the rest are
    /// gone already. State "10(3)-1" has 2 staying and 1 leaving, so rivals 0 and 1 hop, 2 sinks,
    /// and 3 to 5 have scale 0.
    /// </summary>
    void Pose(int step, int staying, int leaving, float share)
    {
        var (from, to) = (GetStone(step - 1), GetStone(step));
        m_player.AnchoredPosition = Hop(0.05f) + new Vector2(0, 34);
        for (var i = 0; i < m_rivals.Length; i++)
        {
            // Leavers start 0.05 apart. With three of them the last sinks from 0.7 to 0.98, still
            // inside the clip.
            var sunk = i < staying ? 0 : i < staying + leaving ? Part(0.6f + 0.05f * (i - staying)) : 1;
            // Leavers sink at the old stone. The square makes them start slowly: halfway through,
            // a rival is 27.5 down and at three quarters of its size.
            m_rivals[i].AnchoredPosition = (i < staying ? Hop(0.15f + 0.06f * i) : from - new Vector2(0, 110 * sunk * sunk)) + s_places[i];
            m_rivals[i].Node.LocalScale = new(1 - sunk * sunk);
        }

        // Progress of a single move that takes 0.28 of the clip. The clamp keeps a figure at rest
        // before and after it; the player moves from 0.05 to 0.33.
        float Part(float start) => Math.Clamp((share - start) / 0.28f, 0, 1);
        Vector2 Hop(float start) => Vector2.Lerp(from, to, Part(start)) + new Vector2(0, 90 * MathF.Sin(MathF.PI * Part(start)));
    }

    StateGraph CreateStates()
    {
        var graph = new StateGraph();
        for (var step = 1; step < Steps - 1; step++) Add($"{step}", step, staying: 4, leaving: 2);
        Add("9", 9, staying: 4, leaving: 0);
        Add("9-1", 9, staying: 3, leaving: 1);
        for (var leaving = 0; leaving <= 3; leaving++) Add(leaving == 0 ? "10" : $"10-{leaving}", Steps, 4 - leaving, leaving);
        // Only three rivals are left before this step if one dropped out at the step before, as in
        // "9-1".
        for (var leaving = 0; leaving <= 2; leaving++) Add(leaving == 0 ? "10(3)" : $"10(3)-{leaving}", Steps, 3 - leaving, leaving);
        return graph;

        // Step and counts come in as parameters, so each clip keeps its own. A lambda over the
        // loop variable itself would see its last value.
        void Add(string name, int step, int staying, int leaving) => graph.Add(Prefix + name, new Clip(Prefix + name, (_, timeline) =>
            timeline.Append(Tween.FromTo(0f, 1f, HopTime, share => Pose(step, staying, leaving, share)).SetEase(TweenEase.Linear))));
    }

    /// <summary>960 wide and 1300 high.</summary>
    public static Node Create(UiRect rect, out StreakTournamentArena arena)
    {
        var rivals = s_places.Select((_, i) => StreakTournamentKit.Face(i, UiRect.Box(RivalSize, RivalSize))).ToArray();
        var player = StreakTournamentKit.PlayerFace(UiRect.Box(100, 100));
        arena = new() { m_player = player.Rect!, m_rivals = [.. rivals.Select(rival => rival.Rect!)] };
        arena.m_animator = new(arena.CreateStates()) { Speed = 0 };
        arena.m_youInfoRoot = Kit.Box(UiRect.Box(130, 56, 0, -74), Kit.Ink, Corners.Round, Kit.Text("contest.you", 30, FontWeight.Bold, Color.White).OneLine());
        arena.m_youInfoRoot.ActiveSelf = false;
        player.Add(arena.m_youInfoRoot);

        return new Node("Arena", rect: rect)
        {
            arena, arena.m_animator,
            new Shape { Color = Color.Hex("BBD9E4"), Corners = Kit.CardCorner, RaycastTarget = false },
            Enumerable.Range(0, Steps).Select(Wave),
            Shore(),
            Enumerable.Range(0, Steps + 1).Reverse().Select(Stone),
            new Node("Players", rect: UiRect.Fill()) { new MayCover("Whoever stands on a stone stands on its number."), rivals.Reverse(), player },
        }.Colored("streak_water_color");
    }

    static Node Shore() => Kit.Box(UiRect.Row(240), Color.Hex("EBD9B0"), new(Kit.CardCorner, Kit.CardCorner, 0, 0),
        ContestKit.Picture("prize-gold", UiRect.Box(200, 200, 270, 6)),
        Kit.Icon("cipher-flag", UiRect.Box(120, 120, -260, -4), Kit.Coral));

    /// <summary>Where the stones leave room.</summary>
    static Node Wave(int step)
    {
        var stone = GetStone(step);
        // The wave goes to the other side of the way. On odd steps the stone's own distance
        // cancels out: stone 1 is at about -205, gets 555 added, and its wave lands at 350.
        var x = stone.X + (stone.X > 0 ? -1 : 1) * (300 + step % 3 * 50 + MathF.Abs(stone.X) * (step % 2));
        return Kit.Icon("wave", UiRect.Box(76, 76, x, stone.Y - 20), Color.White.WithAlpha(0.55f));
    }

    static Node Stone(int step)
    {
        var at = GetStone(step);
        // The last one is a landing place.
        var stone = ContestKit.Picture("stepping-stone", step == Steps ? UiRect.Box(290, 145, at.X, at.Y) : UiRect.Box(190, 95, at.X, at.Y));
        // Stone 0 is where the player starts, before any win, so it has no number.
        if (step > 0) stone.Add(Kit.Text($"{step}", 36, FontWeight.Bold, Kit.Ink, UiRect.Box(100, 60, 0, 4)));
        return stone;
    }
}
