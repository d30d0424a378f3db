/*
 * Lets a tester change the pickaxes, the stage and the progress of the event from a debug page.
 * The values are read from and written to WordsExcavationDataModel directly, and the settings only
 * supply the number of stages.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationDebugInitialization(Container container) : BaseModuleDebugController<WordsExcavationDebug>(container);

/// <summary>Another stage is seen when the event is opened the next time.</summary>
public sealed class WordsExcavationDebug : BaseModuleDebug
{
    public const string CategoryName = "Words Excavation Event";

    [Inject] readonly WordsExcavationDataModel m_model = null!;
    [Inject] readonly WordsExcavationSettingsRemoteDataProvider m_settings = null!;

    [Category(CategoryName)] public int CurrencyCount { get => m_model.CurrencyCount; set => m_model.SetCurrencyCount(value); }

    [Category(CategoryName)]
    public int StageNumber
    {
        get => m_model.CurrentStageIndex + 1;
        set
        {
            // Without any stage the value is dropped, as Clamp would throw with a maximum of 0
            // below its minimum of 1.
            if (m_settings.GetStagesData() is not { StagesData.Count: > 0 and var count }) return;
            // Shown from one, stored from zero: with 12 stages, 0 becomes index 0 and 99 becomes
            // index 11.
            m_model.SetStageIndex(Math.Clamp(value, 1, count) - 1);
            // The saved progress belongs to the stage before the change and wouldn't fit the new
            // one.
            m_model.ClearCurrentStageData();
            OnPropertyChanged();
        }
    }

    [Category(CategoryName)] public void ResetCurrentStageProgress() => m_model.ClearCurrentStageData();
}
