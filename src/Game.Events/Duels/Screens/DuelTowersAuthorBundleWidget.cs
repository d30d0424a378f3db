/*
 * Shows one tower in one of its states and plays the changes between them. Initialize makes the
 * floors, sets up a portrait for each state with one of them visible, and paints the walls. The
 * sequences for a whole tower go from the selected state to the completed one, or from the locked
 * to the selected, and are given back for the caller to await. Colours come from the data provider
 * by state, and without them the parts keep what they wear.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

/// <summary>A tower: its opponent, and a window for each floor.</summary>
public sealed class DuelTowersAuthorBundleWidget : UiComponent
{
    public const float Height = 820;
    const float ColorTime = 0.45f, WaveInterval = 0.08f;

    [Wired] internal Glyphora m_authorNameText = null!;
    [Wired] internal Node m_levelsContainer = null!;
    [Wired] internal DuelTowersLockedWidget m_lockedWidget = null!;
    [Wired] internal ParticleSystem m_completedParticles = null!;

    /// <summary>In the order of the states.</summary>
    internal DuelTowersBundleAuthorIconWidget[] m_authorIconWidgets = [];

    /// <summary>What the tower is built of, each with the colour that it wears.</summary>
    internal readonly List<(Graphic Graphic, Func<DuelTowersAuthorBundleVisualData, Color> ColorIn)> m_parts = [];

    /// <summary>Only a tower that is won has them.</summary>
    internal Node[] m_decorations = [];

    readonly List<DuelTowersLevelsWidget> m_floors = [];

    public IReadOnlyList<DuelTowersLevelsWidget> Floors => m_floors;

    [Inject] DuelTowersDataProvider DataProvider { get; set; } = null!;

    /// <param name="currentFloor">Counts only for the tower that the player is in.</param>
    public void Initialize(DuelTowersEventAuthorBundle bundle, EDuelTowersBundleState state, int currentFloor)
    {
        m_authorNameText.SetText(Terms.Translate(bundle.AuthorNameKey));
        // Floors are added to those already there, so a tower is to be initialized once.
        for (var i = 0; i < bundle.Levels.Count; i++)
        {
            var floor = new DuelTowersLevelsWidget();
            m_levelsContainer.Add(floor.Build(i + 1));
            m_floors.Add(floor);
            // In the selected tower with currentFloor 1, floors 0, 1 and 2 become Completed,
            // Selected and Unselected. Locked and completed towers pay no heed to currentFloor.
            floor.UpdateState(state == EDuelTowersBundleState.Locked ? DuelTowersLevelsWidget.EDuelTowersLevelState.Locked
                : state == EDuelTowersBundleState.Completed || i < currentFloor ? DuelTowersLevelsWidget.EDuelTowersLevelState.Completed
                : i == currentFloor ? DuelTowersLevelsWidget.EDuelTowersLevelState.Selected
                : DuelTowersLevelsWidget.EDuelTowersLevelState.Unselected);
        }
        foreach (var (index, portrait) in m_authorIconWidgets.Index())
        {
            // Each portrait gets a state of its own here, so a change of the tower's state fades
            // from one to another and needs no new load.
            portrait.Initialize(bundle.BundleIcon, (EDuelTowersBundleState)index);
            portrait.SetDifficultyText(Terms.Translate(bundle.DifficultyKey));
            portrait.SetVisible(index == (int)state);
        }
        UpdateVisualState(state);
    }

    public void PlaySelectedIdleAnimation(int levelIndex) => m_floors.ElementAtOrDefault(levelIndex)?.PlaySelectedIdleAnimation();

    /// <summary>
    /// An index without a floor gives an empty sequence, so callers need not check it.
    /// </summary>
    public Sequence PlaySelectedLevelAnimation(int levelIndex) =>
        new Sequence(this).Append(m_floors.ElementAtOrDefault(levelIndex)?.PlaySelectedLevelAnimation() ?? new());

    /// <summary>
    /// After the last floor, levelIndex + 1 finds none, and only the completion is seen.
    /// </summary>
    public Sequence PlayCompleteLevelAnimation(int levelIndex) => new Sequence(this)
        .Append(m_floors.ElementAtOrDefault(levelIndex)?.PlayCompleteLevelAnimation() ?? new())
        .Append(PlaySelectedLevelAnimation(levelIndex + 1));

    public Sequence PlayCompletedBundleAnimation()
    {
        m_completedParticles.Play();
        var sequence = Recolor(EDuelTowersBundleState.Completed)
            .Join(PortraitOf(EDuelTowersBundleState.Selected).PlayCompletedBundleAnimation(isShow: false))
            .Join(PortraitOf(EDuelTowersBundleState.Completed).PlayCompletedBundleAnimation(isShow: true));
        // Floors with a higher index get the smaller value: with three, 0.24, 0.16 and 0.08.
        foreach (var (index, floor) in m_floors.Index()) sequence.Join(floor.PlayCompletedBundleWaveAnimation(WaveInterval * (m_floors.Count - index)));
        foreach (var decoration in m_decorations) sequence.Join(decoration.Swell(1.2f, ColorTime / 2));
        return sequence;
    }

    public Sequence PlayUnlockBundleAnimation()
    {
        m_lockedWidget.PlayUnlockAnimation();
        var sequence = Recolor(EDuelTowersBundleState.Selected)
            .Join(PortraitOf(EDuelTowersBundleState.Locked).PlayUnlockBundleAnimation(isShow: false))
            .Join(PortraitOf(EDuelTowersBundleState.Selected).PlayUnlockBundleAnimation(isShow: true));
        // The floors all go to Unselected; the panel then selects the first by a call of its own.
        foreach (var floor in m_floors) sequence.Join(floor.PlayChangeColorAnimation(DuelTowersLevelsWidget.EDuelTowersLevelState.Unselected));
        return sequence;
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    DuelTowersBundleAuthorIconWidget PortraitOf(EDuelTowersBundleState state) => m_authorIconWidgets[(int)state];

    void UpdateVisualState(EDuelTowersBundleState state)
    {
        m_lockedWidget.SetActive(state == EDuelTowersBundleState.Locked);
        foreach (var decoration in m_decorations) decoration.LocalScale = new(state == EDuelTowersBundleState.Completed ? 1 : 0);
        // The lock and the stars are set before this return, so they fit the state even without
        // colours.
        if (DataProvider.GetVisualData(state) is not { } colors) return;
        foreach (var (graphic, colorIn) in m_parts) graphic.Color = colorIn(colors);
    }

    Sequence Recolor(EDuelTowersBundleState state)
    {
        var sequence = new Sequence(this);
        // Without colours the sequence is empty, yet callers can still join the portraits and
        // floors to it.
        if (DataProvider.GetVisualData(state) is not { } colors) return sequence;
        foreach (var (graphic, colorIn) in m_parts) sequence.Join(graphic.ColorTo(colorIn(colors), ColorTime));
        return sequence;
    }
}
