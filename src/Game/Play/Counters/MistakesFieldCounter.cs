/*
 * Counts the mistakes left in a level and draws one mark for each that is allowed. GetMaxCount
 * gives the maximum, the save gives the used part, and SetCounts splits the maximum into UsedCount
 * and CurrentCount. A wrong letter goes through ProcessUserStep to AddCount, which lowers the
 * count, crosses out marks from the first on and shakes the counter; a revive goes the other way.
 * From Initialize to DeInitialize the counter is registered with the end-game and revive
 * containers. A bonus or booster that raises the maximum during play adds marks at the end.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Play.Counters;

/// <summary>Marks for the mistakes that a level allows. Each mistake crosses one out, and the last one ends the level.</summary>
public sealed class MistakesFieldCounter : BaseFieldCounter
{
    [Wired] internal ITemplate<MistakeItem> m_mistakeTemplate = null!;
    [Wired] internal Node m_itemsContainer = null!;
    [Wired] internal ManualLineLayoutGroup m_layoutGroup = null!;
    /// <summary>For all marks together. Where they are too many for it, they move closer and become smaller, and leave the level's number in sight.</summary>
    internal float m_room = 272;
    internal float m_leastSpace = 2, m_mostSpace = 18;
    [Wired] internal Node m_counterRoot = null!;
    internal Glyphora? m_titleText;
    /// <summary>Shaken by a mistake.</summary>
    [Wired] internal Node m_shakeRoot = null!;
    internal float m_shakeDuration = 0.45f, m_shakeRandomness = 20;
    internal Vector3 m_shakeStrength = new(14, 4, 0);
    internal int m_shakeVibrato = 16;
    internal TweenEase m_shakeEase = TweenEase.Linear;
    [Wired] internal MasterMindCounterBackView m_masterMindBackView = null!;
    internal FreeReviveBoosterCounterWidget? m_freeReviveWidget;

    readonly List<MistakeItem> m_mistakes = [];
    BaseSaveController? m_saveController;
    Tween? m_shake;

    [Inject] Container Container { get; set; } = null!;
    [Inject] IImpulsiveRewardedCore ImpulsiveRewardedCore { get; set; } = null!;
    [Inject] ILevelBoosterCore LevelBoosterCore { get; set; } = null!;
    [Inject] MasterMindProvider MasterMindProvider { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    public IReadOnlyList<MistakeItem> Mistakes => m_mistakes;
    public Node ItemsContainer => m_itemsContainer;

    public override int MaxCount => GetMaxCount();
    public override EFieldCounterType CounterType => EFieldCounterType.Mistakes;
    public override EReviveResourceType ReviveResourceType => EReviveResourceType.Mistakes;
    public override int Order => 10;

    int SavedUsedCount => m_saveController?.GetCurrentSave().FieldCounterUsedCount ?? 0;

    public override void ShowMasterMindAnimation() => m_masterMindBackView.PlayShowAnimation();

    /// <summary>
    /// The factory calls this before Initialize, whose SetCounts reads the save. With null, the
    /// used count starts at 0.
    /// </summary>
    public override void SetSaveController(BaseSaveController? saveController) => m_saveController = saveController;

    public override void Initialize(BaseLevelData levelData)
    {
        EndGameProcessors.AddProcessor(this);
        ReviveProcessors.AddProcessor(this);
        ClearMistakes();
        m_titleText?.Enabled = true;
        m_counterRoot.ActiveSelf = true;
        Subscriptions.Add(ImpulsiveRewardedCore.BonusActivatedCommand.Subscribe(OnBonusActivated));
        SignalBus.Listen<LevelReviveSignal>(Subscriptions, _ => PlayFreeRevive());
        m_freeReviveWidget?.SetActive(LevelBoosterCore.IsBoosterActive(EGameBoosterType.FreeRevive));
        base.Initialize(levelData);
        // Read after base.Initialize, which sets the LevelData that MaxCount depends on; earlier,
        // a reused counter would still answer for its previous level.
        AnalyticsStaticParameters.MistakesLimit = MaxCount;
    }

    public override void DeInitialize()
    {
        m_shake?.Kill(complete: true);
        EndGameProcessors.RemoveProcessor(this);
        ReviveProcessors.RemoveProcessor(this);
        m_saveController = null;
        ClearMistakes();
        base.DeInitialize();
    }

    public override void Hide()
    {
        m_shake?.Kill(complete: true);
        ClearMistakes();
        base.Hide();
    }

    public override string GetReviveHeader() => Terms.Translate("N mistakes one line", MaxCount);

    public override string GetDefeatText() => MaxCount.ToString(System.Globalization.CultureInfo.InvariantCulture);

    public override void ProcessUserStep(bool isMistake)
    {
        if (isMistake) AddCount(-1);
    }

    /// <summary>
    /// The counts change before the animation, because PlayMistakesAnimation reads CurrentCount to
    /// choose the marks, and listeners are told last. Giving 1 back after 3 of 3 mistakes turns 0
    /// left and 3 used into 1 left and 2 used.
    /// </summary>
    public override void AddCount(int value)
    {
        CurrentCount = Math.Max(CurrentCount + value, 0);
        if (value < 0)
        {
            UsedCount++;
            PlayMistakesAnimation();
        }
        else
        {
            UsedCount = Math.Max(UsedCount - value, 0);
            PlayReviveAnimation(value);
        }
        RaiseCounterChanged();
    }

    /// <summary>More mistakes are allowed in this level: their marks appear one after another.</summary>
    public void PlayExtraMistakesPreBoosterActivation(float startDelay, float itemDelay, int count)
    {
        // The booster must not be part of this maximum yet, or its mistakes would count twice.
        // With a maximum of 3 and a count of 2, the counts are set for 5 and the new marks take
        // places 3 and 4, the second one starting itemDelay later.
        var max = GetMaxCount();
        SetCounts(count + max);
        for (var i = 0; i < count; i++) AddMistake(max + i, isMistake: false).PlayPreBoosterAnimation(EGameBoosterType.ExtraMistakes, startDelay + i * itemDelay);
        RaiseCounterChanged();
    }

    public void PlayErrorRevealsLetterPreBoosterActivation()
    {
        foreach (var mistake in m_mistakes) mistake.PlayPreBoosterAnimation(EGameBoosterType.ErrorRevealsLetter, 0);
    }

    public void PlayFreeRevivePreBoosterActivation() => m_freeReviveWidget?.PlayActivationAnimation();

    protected override void InitCurrentCount(BaseLevelData levelData)
    {
        var max = GetMaxCount();
        SetCounts(max);
        // Used mistakes take the first places, in the same order as PlayMistakesAnimation crosses
        // them out: with 3 allowed and 1 used, only mark 0 starts crossed out.
        for (var i = 0; i < max; i++) AddMistake(i, isMistake: i < UsedCount);
        m_layoutGroup.Recalculate();
    }

    protected override void PlayMistakesAnimation()
    {
        // The old shake is brought to its end first, so that quick mistakes do not start a new one
        // from a displaced node.
        m_shake?.Kill(complete: true);
        for (var i = 0; i < m_mistakes.Count; i++)
        {
            // The last CurrentCount marks stay open. With 3 marks and 2 left, mark 0 fails 2 >= 3
            // and is crossed out, while mark 1 passes 2 >= 2. Marks crossed out earlier are
            // skipped and do not animate again.
            if (m_mistakes[i].IsMistake || CurrentCount >= m_mistakes.Count - i) continue;
            m_mistakes[i].UpdateMistakesStatus(true);
            m_mistakes[i].PlayUsedAnimation();
        }
        m_shake = m_shakeRoot.ShakePosition(m_shakeStrength, m_shakeDuration, m_shakeVibrato, m_shakeRandomness).SetEase(m_shakeEase);
    }

    protected override void PlayReviveAnimation(int count)
    {
        // Looks only at the last count marks: with 3 crossed out and 1 given back, the third is
        // restored, which is the one that a CurrentCount of 1 stands for.
        for (var i = m_mistakes.Count - 1; i >= 0 && i >= m_mistakes.Count - count; i--)
            if (m_mistakes[i].IsMistake) m_mistakes[i].ReviveAnimation();
    }

    /// <summary>A lifebuoy is spent on whatever had run out, also on a bomb.</summary>
    void PlayFreeRevive()
    {
        if (LevelBoosterCore.IsBoosterActive(EGameBoosterType.FreeRevive)) m_freeReviveWidget?.PlayReviveAnimation();
    }

    int GetMaxCount()
    {
        // A level's own number of lives replaces the configured one, and the extras come on top of
        // either: 3 configured, 1 for the ExtraError bonus and 2 active ExtraMistakes make 6.
        var count = MasterMindProvider.TryGetMasterMindMechanic(LevelData?.GetCurrentLevelVariant(), out var lives) ? lives : RemoteConfig.CountMistakes;
        if (LevelData is not null && ImpulsiveRewardedCore.IsBonusActive(LevelData.GetLevelId(), EImpulsiveRewardedBonusType.ExtraError)) count++;
        return LevelBoosterCore.IsBoosterActive(EGameBoosterType.ExtraMistakes)
            ? count + LevelBoosterCore.GetActiveBoosterCount(EGameBoosterType.ExtraMistakes)
            : count;
    }

    /// <summary>Goes on from what is saved. One mistake is always left, unless the player is still to say whether the lost level goes on.</summary>
    void SetCounts(int max)
    {
        var isLost = m_saveController?.GetCurrentSave().IsUndecided == true;
        // With 3 allowed and 3 saved as used, an undecided level keeps 3 used and 0 left, while
        // any other is held to 2 used and 1 left. The inner Math.Max matters when max is 0: an
        // upper bound of −1 would make Math.Clamp throw.
        UsedCount = Math.Clamp(SavedUsedCount, 0, Math.Max(isLost ? max : max - 1, 0));
        CurrentCount = max - UsedCount;
    }

    void OnBonusActivated(IImpulsiveRewardedBonus bonus)
    {
        if (bonus.BonusType != EImpulsiveRewardedBonusType.ExtraError) return;
        // The bonus has to be counted in here already, since the new mark takes the last place:
        // when 3 becomes 4, it is put at index 3.
        var max = GetMaxCount();
        SetCounts(max);
        AddMistake(max - 1, isMistake: false).PlayRevealAnimation();
        m_layoutGroup.Recalculate();
        RaiseCounterChanged();
    }

    MistakeItem AddMistake(int place, bool isMistake)
    {
        var mistake = Container.Instantiate(m_mistakeTemplate, m_itemsContainer);
        mistake.Node.SiblingIndex = place;
        mistake.SetLevelData(LevelData);
        mistake.Init(isMistake);
        m_mistakes.Add(mistake);
        // At least one gap is assumed, so that a single mark does not divide by zero below.
        var (gaps, marks) = (Math.Max(m_mistakes.Count - 1, 1), m_mistakes.Count * mistake.Rect.Width);
        // If a mark were 50 wide, 3 marks would leave 61 for each gap, cut to 18. Six would need
        // 300 of the 272, so the gap falls to 2 and the scale to (272 − 10) / 300, about 0.87.
        m_layoutGroup.Spacing = Math.Clamp((m_room - marks) / gaps, m_leastSpace, m_mostSpace);
        var scale = Math.Min((m_room - gaps * m_leastSpace) / marks, 1);
        // The scale depends on how many marks there are, so the earlier ones have to follow each
        // time one is added.
        foreach (var mark in m_mistakes) mark.Node.LocalScale = new(scale, scale, 1);
        return mistake;
    }

    void ClearMistakes()
    {
        foreach (var mistake in m_mistakes)
        {
            // It is there until the end of the frame, and must take no room meanwhile.
            mistake.Node.ActiveSelf = false;
            mistake.Node.Destroy();
        }
        m_mistakes.Clear();
        m_layoutGroup.Recalculate();
    }
}
