using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Offers;

/// <summary>The place on a level's screen where offers appear, one above the other.</summary>
public sealed class ImpulsiveRewardedBonusPlace : UiComponent
{
    const float RoomForNeighbour = 150;

    [Wired] internal Node m_neighbour = null!;

    float m_floor;
    IDisposable? m_subscription;

    [Inject] ImpulsiveRewardedCore Core { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    /// <param name="rect">The offers stand on its lower edge.</param>
    /// <param name="neighbour">Has the same place. While it is there, they stand above it.</param>
    public static Node Create(UiRect rect, Node neighbour) => new("Bonuses", rect: rect)
    {
        new ImpulsiveRewardedBonusPlace { m_neighbour = neighbour, m_floor = rect.AnchoredPosition.Y },
        new ColumnLayout { Alignment = Anchor.BottomRight, Spacing = 24 },
    };

    protected override void OnUpdate()
    {
        var (rect, height) = (Node.Rect!, m_floor + (m_neighbour.ActiveSelf ? RoomForNeighbour : 0));
        if (rect.AnchoredPosition.Y != height) rect.AnchoredPosition = rect.AnchoredPosition with { Y = height };
    }

    protected override void OnEnabled() =>
        m_subscription = Core.BonusCreatedCommand.Subscribe(bonus => Container.Instantiate(Template.Of<ImpulsiveRewardedBonusTemplate>(), Node).Offer(bonus));

    protected override void OnDisabled() => m_subscription?.Dispose();
}
