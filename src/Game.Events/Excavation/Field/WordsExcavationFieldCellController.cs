/*
 * Joins one block's view to its data, the saved state and the vibration, and deals with the
 * pickaxes that may lie under it. The field controller calls GrantBonus in the same step as the
 * hit that opens the block, and ShowBonus after that hit has been played. In between, m_bonus and
 * the model's UnseenCount hold what was given but not yet shown.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>One block, with what lies under it.</summary>
public sealed class WordsExcavationFieldCellController(
    WordsExcavationDataModel model, VibrationController vibration, WordsExcavationLocalDataProvider localData, GetItemAnalyticsService analytics,
    RewardApplyBehaviourFactory rewards) : BaseFieldInteractableCellController<WordsExcavationFieldCellView, FieldCellData>
{
    /// <summary>Given, and not yet seen.</summary>
    RewardData? m_bonus;

    public Node Node => View.Node;
    public Button Button => View.ButtonWidget.m_targetButton;
    public Vector2 Position => View.Rect.AnchoredPosition;
    public bool HasLetter => Data.Value != "" && Bonus is null;

    /// <summary>As the reports call it.</summary>
    public string Kind => Bonus is not null ? "bonus_cell" : Data.MaxStrength > 1 ? "hard_cell" : "regular_cell";

    /// <summary>
    /// Read from the value itself: "12" is a bonus, "A" a letter, "" neither. "0" also counts as a
    /// bonus here, so the block has no letter, but GrantBonus gives nothing for it.
    /// </summary>
    int? Bonus => WordsExcavationFieldCellData.BonusOf(Data.Value);

    /// <summary>With the hit that opens it, so that closing the game loses nothing.</summary>
    public void GrantBonus()
    {
        var place = new Coordinate(Data.X, Data.Y);
        // The saved mark keeps a place from paying twice, also after the stage has been built
        // again.
        if (Bonus is not (> 0 and var count) || model.IsRewardCollectedFromCell(place)) return;
        // Also lowers the stage's cost, which is paid back when the language changes: after hits
        // for 5 and a find of 3, 2 are left to give back.
        model.MarkRewardAsCollected(place, count);
        // Raised before the grant, so that SeenCount doesn't run ahead: if 10 pickaxes become 13,
        // it still says 10 until these 3 are shown.
        model.UnseenCount += count;
        rewards.Grant(m_bonus = WordsExcavationRewardsProvider.Pickaxes(count));
        analytics.SendGetItemAnalyticsEvent(m_bonus, "free", "event_screen");
    }

    public async Task ShowBonus(CancellationToken token)
    {
        // Null if this controller has granted nothing, as with a letter or a bonus that was
        // collected before the grid was built.
        if (m_bonus is null) return;
        await View.ShowReward(m_bonus, token);
        // If the wait above is cancelled, this is skipped, and the field's Clear has set the count
        // to 0 instead.
        model.UnseenCount -= m_bonus.Value;
        await View.PlayRewardFlight(token);
    }

    public void SetFillBackgroundInstant(Color color) => View.SetBackgroundColor(color);

    public void PlayFillBackgroundAnimation(Color color)
    {
        vibration.PlayCustomVibration(localData.Data.FillCellHapticPattern);
        View.PlayFillBackgroundAnimation(color);
    }

    public override void Initialize(WordsExcavationFieldCellView view, FieldCellData data)
    {
        base.Initialize(view, data);
        // The number of a bonus must not stand on the block as text; the reward widget shows it.
        // This follows the base call, so that nothing set there can bring the number back.
        if (!HasLetter) view.SetValue("");
    }

    /// <summary>
    /// The pick is swung before the block is hit, so the vibration belongs here and not in the
    /// click: it comes with the blow.
    /// </summary>
    protected override Task PlayHitAnimation(int strength, CancellationToken token)
    {
        vibration.PlayCustomVibration(localData.Data.HitCellHapticPattern);
        return base.PlayHitAnimation(strength, token);
    }

    protected override Task PlayOpenAnimation(CancellationToken token)
    {
        vibration.PlayCustomVibration(localData.Data.DestroyCellHapticPattern);
        return base.PlayOpenAnimation(token);
    }
}
