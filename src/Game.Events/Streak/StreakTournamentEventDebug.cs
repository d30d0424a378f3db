/*
 * Lets a tester read and change the streak, the rivals and the used hints through the game's own
 * data model and bots controller.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using CategoryAttribute = System.ComponentModel.CategoryAttribute;

namespace Zarnock.Game.Events.Streak;

public sealed class StreakTournamentEventDebugInitializer(Container container) : BaseModuleDebugController<StreakTournamentEventDebug>(container)
{
    public override string DebugName => "Streak Tournament Event Debug";
}

public sealed class StreakTournamentEventDebug : BaseModuleDebug
{
    const string CategoryName = "StreakTournament";

    [Inject] readonly StreakTournamentDataModel m_model = null!;
    [Inject] readonly StreakTournamentBotsController m_bots = null!;

    [Category(CategoryName)] public int CurrentStreak => m_model.Data.WinStreakCount;
    [Category(CategoryName)] public int CurrentBotsCount => m_model.Data.BotsCount;
    /// <summary>
    /// The setter changes only the value in memory; a following AddStreak picks the segment by it
    /// and saves it.
    /// </summary>
    [Category(CategoryName)] public int BoosterUsedCount { get => m_model.Data.BoosterUsedCount; set => m_model.Data.BoosterUsedCount = value; }

    [Category(CategoryName)]
    public void AddStreak() => Change(m_bots.AddWin);

    [Category(CategoryName)]
    public void ResetStreak() => Change(() =>
    {
        // CreateBots saves the model, so the zero has to be set before it.
        m_model.Data.WinStreakCount = 0;
        m_bots.CreateBots();
    });

    void Change(Action change)
    {
        // With no tournament, or a lost one, the action is skipped. The notifications below are
        // needed because the two properties have no setter that could raise them.
        if (m_model.IsTournamentFinished) return;
        change();
        OnPropertyChanged(nameof(CurrentStreak));
        OnPropertyChanged(nameof(CurrentBotsCount));
    }
}
