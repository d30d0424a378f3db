using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Regatta;

/// <summary>The boats in a row, the first on the right, as they stood before the level. Then the player's counts it, and passes whom it has.</summary>
public sealed class RegattaFinisherWidget : AbstractFinisherWidget
{
    const float RowWidth = 620, RowRight = 430, SwapTime = 0.45f;

    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Glyphora m_progressField = null!;

    /// <summary>From the first place on, before the level.</summary>
    readonly List<(RegattaPlayerData Participant, RegattaFinisherParticipantItem Item)> m_spawnedItems = [];

    [Inject] RegattaDataModel Model { get; set; } = null!;
    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] RegattaController Controller { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    public override async Task ShowWidget()
    {
        var (user, own) = m_spawnedItems.Find(spawned => spawned.Participant == Model.User);
        if (user.IsCompleted)
        {
            Model.Data.IsPlayerWinFinisherShowed = true;
            Model.Save();
        }

        await new Sequence(this).Append(Node.DOScale(Kit.PopIn(), reset: true));
        if (!IsDestroyed) PlayOvertaking(own, user.Progress);
    }

    public override void HideWidget()
    {
        Tweens.Kill(this);
        m_canvasGroup.Alpha = 0;
    }

    protected override void InternalInitialization()
    {
        var (user, line, before) = (Model.User!, Model.GetSortedParticipants(), Controller.BeforeLastLevel);
        line.Remove(user);
        line.Insert(Math.Clamp(before.Place - 1, 0, line.Count), user);
        foreach (var participant in line) m_spawnedItems.Add((participant, Container.Instantiate(Template.Of<RegattaFinisherParticipantTemplate>(), Node)));
        foreach (var (slot, (participant, item)) in m_spawnedItems.Index())
            item.Initialize(participant == user, slot + 1, participant == user ? before.Progress : participant.Progress, SlotX(slot));

        var left = (int)Provider.GetRemoteData().ProgressCountToComplete - (int)user.Progress;
        m_progressField.SetText(user.IsCompleted ? Terms.Translate("regatta.finished") : Terms.Translate("regatta.left", left));
    }

    protected override void InternalDeinitialization() => Tweens.Kill(this);

    void PlayOvertaking(RegattaFinisherParticipantItem own, float progress)
    {
        var sequence = new Sequence(this).AppendPause(0.3f).Append(() => own.SetProgress(progress)).Append(own.Node.PunchScale(new(0.2f), 0.3f, vibrato: 1));
        sequence.Append(() => m_spawnedItems.ForEach(spawned => spawned.Item.m_medal.SetPlace(spawned.Participant.Position)));
        foreach (var (participant, item) in m_spawnedItems)
            sequence.Join(item.Rect.MoveXTo(SlotX(participant.Position - 1), SwapTime).SetEase(TweenEase.InOutSine));
        sequence.Append(m_progressField.FadeTo(1, Kit.ArriveTime));
    }

    float SlotX(int slot) => RowRight - (slot + 0.5f) * RowWidth / m_spawnedItems.Count;
}

sealed class RegattaFinisherParticipantTemplate : Template<RegattaFinisherParticipantItem>
{
    protected override Node Build(RegattaFinisherParticipantItem item) => new("Participant", rect: UiRect.Box(92, 92))
    {
        item, RegattaKit.Boat(UiRect.Fill(), Kit.Plum, out item.m_sail),
        Kit.Text("", 26, out item.m_progressField, FontWeight.ExtraBold, Color.White, UiRect.Box(44, 36, -14, -6)),
        RegattaKit.Medal(UiRect.Box(46, 46, 42, 34), out item.m_medal),
    };
}
