/*
 * Runs the digging through the stages on two grids that are used again and again. Build lays out a
 * stage and listens to its grid; Activate shows the goals and initializes the grid, which for
 * later stages waits until the change has been played. A completed field leads either to a swap of
 * the grids or, when no stage is left, to a pause and the final event. Dispose cancels the token
 * that both waits share and clears the two grids.
 */
using R3;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Leads from stage to stage. Two grids take turns: while the solved one leaves, the next is laid out in the other.</summary>
public sealed class WordsExcavationMechanicController(
    WordsExcavationFieldBuilder fieldBuilder, WordsExcavationDataModel model, WordsExcavationSettingsRemoteDataProvider settings,
    WordsExcavationLocalDataProvider localData, VibrationController vibration, IRaycastBlockerService blocker) : IDisposable
{
    readonly CompositeDisposable m_fieldSubscriptions = [];
    readonly CancellationTokenSource m_end = new();
    readonly Subject<Coordinate> m_cellHit = new();
    readonly Subject<Unit> m_fieldSolved = new(), m_stagesCompleted = new();
    WordsExcavationFieldController? m_activeField, m_otherField;
    WordsExcavationGoalsController m_goals = null!;

    public Observable<Coordinate> EventCellHit => m_cellHit;

    /// <summary>For each stage, also the last.</summary>
    public Observable<Unit> EventFieldSolved => m_fieldSolved;

    /// <summary>A moment after the last.</summary>
    public Observable<Unit> EventStagesCompleted => m_stagesCompleted;

    /// <returns>False when there is no stage to dig.</returns>
    public bool Initialize(WordsExcavationFieldController first, WordsExcavationFieldController second, WordsExcavationGoalsController goals)
    {
        (m_activeField, m_otherField, m_goals) = (first, second, goals);
        // The grids are stored before this check, so Dispose can clear them even when there is no
        // stage.
        if (settings.GetCurrentStageFieldData() is not { } stage) return false;
        Build(stage, first);
        Activate(stage, first);
        return true;
    }

    public void Dispose()
    {
        // Goes first, so that nothing the grids raise while they are cleared comes back here.
        m_fieldSubscriptions.Dispose();
        m_end.Cancel();
        m_activeField?.Clear();
        m_otherField?.Clear();
    }

    void Build(WordsExcavationFieldData stage, WordsExcavationFieldController field)
    {
        fieldBuilder.Build(stage, field);
        m_fieldSubscriptions.Add(field.EventFieldCompleted.Subscribe(_ => OnFieldCompleted()));
        m_fieldSubscriptions.Add(field.EventCellHit.Subscribe(m_cellHit.OnNext));
    }

    void Activate(WordsExcavationFieldData stage, WordsExcavationFieldController field)
    {
        m_goals.Show(stage);
        field.Initialize();
    }

    void OnFieldCompleted()
    {
        m_fieldSolved.OnNext(default);
        // Clear drops the solved grid's subscriptions but leaves the container usable, unlike
        // Dispose, so Build can add those of the next grid below.
        m_fieldSubscriptions.Clear();
        if (settings.GetStagesData() is not { } stages) return;
        // With three stages and the current index at 1, index 2 is found and play goes on; at 2,
        // index 3 gives null and the digging ends with the stage index unchanged.
        if (stages.StagesData.ElementAtOrDefault(model.CurrentStageIndex + 1) is not { } next)
        {
            CompleteMechanicAsync(m_end.Token).Forget();
            return;
        }
        // The model moves on before anything is animated, so it already stands at the next stage
        // while the grids are still sliding.
        model.ClearCurrentStageData();
        model.IncreaseStageIndex();
        (m_activeField, m_otherField) = (m_otherField, m_activeField);
        Build(next, m_activeField!);
        // After the swap above, the other field is the solved one and the active field is the
        // next.
        blocker.BlockDuring(SwitchFieldsAsync(m_otherField!, m_activeField!, next, m_end.Token)).Forget();
    }

    async Task SwitchFieldsAsync(WordsExcavationFieldController solved, WordsExcavationFieldController next, WordsExcavationFieldData stage, CancellationToken token)
    {
        vibration.PlayCustomVibration(localData.Data.ChangeStageHapticPattern);
        // The slide in takes 1.55 + 0.4 = 1.95 s, but the bonuses of the solved grid may take
        // longer, and the next stage waits for them too.
        await Task.WhenAll(solved.View.PlayHideAnimation(token), next.View.PlayShowAnimation(token), solved.BonusesShown);
        // The game may have ended meanwhile.
        if (next.IsDestroyed) return;
        // Only now, with its slide and bonuses over, is the solved grid disposed. The same
        // controller is built again for the stage after the next.
        solved.Dispose();
        Activate(stage, next);
    }

    async Task CompleteMechanicAsync(CancellationToken token)
    {
        await blocker.BlockDuring(Pause());
        m_stagesCompleted.OnNext(default);

        async Task Pause() => await Wait.Seconds(localData.Data.GiveGifyAfterCompleteDelay, token);
    }
}
