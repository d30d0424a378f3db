using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Flow;

// How the picture comes out: a day at a time, and at last the whole of it.
public sealed partial class MonthlyCalendarBundleWidget
{
    const float FadeStep = 0.1f, SwellTime = 0.25f;

    [Wired] internal Graphic m_monthlyCellsPlugTop = null!, m_monthlyCellsPlugDown = null!;
    [Wired] internal Node m_frame = null!, m_effectPoint = null!;
    internal string m_effectId = MonthlyPictureEffect.Id;

    [Inject] IEffectsModule EffectsModule { get; set; } = null!;

    /// <summary>What the picture shows, told once it is whole.</summary>
    string Story => m_bundle.Descriptions.ToCurrentText().Replace(@"\n", "\n");

    /// <summary>Days that were won since the player last looked are celebrated one after another, and then the month that they complete.</summary>
    void ShowProgress()
    {
        var won = Days.Where(cell => SaveLevelsController.GetSaveLevelData(cell.LevelId) is { NeedCompletedAnimation: true }).ToArray();
        var isCompleted = IsBundleCompleted();
        if (isCompleted)
        {
            StorageModel.Data.SetCompletedBundleDateTime(m_bundle.BundleId, DateTimeProvider.Now);
            StorageModel.Data.SetUnlockAnimationPlayed(m_bundle.BundleId, true);
            StorageModel.Save();
        }
        SetRevealed(isCompleted && won.Length == 0);
        UpdateButtonsState();
        if (won.Length == 0) return;
        if (m_selectedCell is null)
        {
            // Whoever comes back later is not taken to an old month again in which nothing is left.
            StorageModel.Data.LastSelectedBundle = Today;
            StorageModel.Save();
        }

        var sequence = new Sequence(this);
        foreach (var cell in won)
        {
            sequence.Append(cell.PlayCompletedAnimation()).Append(() =>
            {
                SaveLevelsController.SaveCompletedLevel(cell.LevelId);
                cell.SetCalendarCellType(CalendarCellType.Revealed);
            });
        }
        if (isCompleted) sequence.Append(PlayCompleteAnimation);
    }

    void SetRevealed(bool isRevealed)
    {
        (m_picture.Power, m_frame.LocalScale) = (isRevealed ? 1 : 0, Vector3.One);
        m_monthlyCellsPlugTop.Color = m_monthlyCellsPlugDown.Color = Kit.CardColor.WithAlpha(IsShortGrid && !isRevealed ? 1 : 0);
        m_descriptionText.SetText(isRevealed ? Story : Terms.Translate("monthly.pieces"));
        m_descriptionText.Color = m_descriptionText.Color.WithAlpha(1);
        if (!isRevealed) return;
        foreach (var cell in CurrentMonthlyCellsView) cell.SetCalendarCellType(CalendarCellType.Revealed);
    }

    /// <summary>The tiles without a day go outwards from the month; then the picture swells and gets its colours.</summary>
    void PlayCompleteAnimation()
    {
        var before = CurrentMonthlyCellsView.Take(FirstPlace).Reverse().ToArray();
        var after = CurrentMonthlyCellsView[(FirstPlace + m_bundle.GetDaysOfMonth())..];
        var sequence = new Sequence(this);
        foreach (var (index, cell) in before.Index().Concat(after.Index())) sequence.Insert(0, cell.PlayFadeAnimation(FadeStep * index, 2 * FadeStep));

        var cleared = FadeStep * Math.Max(before.Length, after.Length);
        sequence
            .Insert(cleared, m_monthlyCellsPlugTop.FadeTo(0, FadeStep))
            .Insert(cleared, m_monthlyCellsPlugDown.FadeTo(0, FadeStep))
            .Insert(cleared + SwellTime, m_picture.PowerTo(1, 2 * SwellTime))
            .Insert(cleared + SwellTime, m_frame.ScaleTo(1.1f, SwellTime))
            .Insert(cleared + SwellTime, () => EffectsModule.ShowEffect(m_effectId, m_effectPoint.Position, inUI: true))
            .Insert(cleared + 2 * SwellTime, m_frame.ScaleTo(1, SwellTime))
            .Insert(1.5f, m_descriptionText.FadeTo(0, 0.5f))
            .Insert(2, () => m_descriptionText.SetText(Story))
            .Insert(2, m_descriptionText.FadeTo(1, 0.5f));
    }
}
