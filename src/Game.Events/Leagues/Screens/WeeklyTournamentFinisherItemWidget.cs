using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Counts down from the old place to the new one, which takes the colour of the league.</summary>
public sealed class WeeklyTournamentFinisherItemWidget : FinisherItemWidget
{
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;
    [Wired] internal Graphic m_iconGround = null!;
    internal float m_animationDelay = 0.5f, m_animationDuration = 0.7f;

    [Inject] WeeklyTournamentModel Model { get; set; } = null!;

    public override void UpdateWidget(FinisherAbstractItemConfig item)
    {
        base.UpdateWidget(item);
        m_themeApplier.Apply();
        if (item is not FinisherWeeklyTournamentNewPlaceItemConfig places) return;
        new Sequence(this).AppendPause(m_animationDelay)
            .Append(Tween.FromTo<float>(Model.UserPlaceBeforeLevelComplete, Model.Player.Place, m_animationDuration,
                place => m_descriptionText.SetText(places.DescribePlace((int)place))))
            .Append(() => m_descriptionText.Color = m_iconGround.Color);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
