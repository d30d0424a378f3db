using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Regatta;

/// <summary>On the result of a level: how much of the race is behind the player, and their medal, which may change with it.</summary>
public sealed class RegattaResultProgressItemWidget : EventResultItemWidget
{
    [Wired] internal RegattaMedalWidget m_medal = null!;

    [Inject] RegattaController Controller { get; set; } = null!;
    [Inject] RegattaDataModel Model { get; set; } = null!;
    [Inject] RegattaProvider Provider { get; set; } = null!;

    protected override (int Current, int Goal) Progress => ((int)(Model.User?.Progress ?? 0), (int)Provider.GetRemoteData().ProgressCountToComplete);

    protected override int CountBeforeLevel => (int)Controller.BeforeLastLevel.Progress;

    public static RegattaResultProgressItemWidget Create()
    {
        var item = new RegattaResultProgressItemWidget();
        item.Build("sailboat", RegattaKit.Medal(UiRect.Box(76, 76, -20, anchor: Anchor.Right), out item.m_medal));
        return item;
    }

    /// <summary>Who was over the line before has nothing to add.</summary>
    public override bool CanShow() => Controller.IsRaceShownInResult && Model.User?.Progress > Controller.BeforeLastLevel.Progress;

    protected override void InternalPrepare()
    {
        base.InternalPrepare();
        m_medal.SetPlace(Controller.BeforeLastLevel.Place);
    }

    protected override void OnFlyEnded()
    {
        base.OnFlyEnded();
        if (Model.User is not { } user || user.Position == m_medal.Place) return;

        m_medal.SetPlace(user.Position);
        m_medal.Pulse();
    }
}
