using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Offers;

/// <summary>The place on a level's screen where offers appear, one above the other.</summary>
public sealed class ImpulsiveRewardedBonusPlace : UiComponent
{
    const float RoomForNeighbour = 150;

    /// <summary>They may reach into its place. While one does, the offers stand above it.</summary>
    [Wired] internal Node[] m_neighbours = null!;

    float m_floor, m_room;
    IDisposable? m_subscription;

    [Inject] ImpulsiveRewardedCore Core { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;
    [Inject] BaseFieldController Field { get; set; } = null!;

    /// <param name="rect">The offers stand on its lower edge.</param>
    public static Node Create(UiRect rect, params Node[] neighbours) => new("Bonuses", rect: rect)
    {
        new ImpulsiveRewardedBonusPlace { m_neighbours = neighbours, m_floor = rect.AnchoredPosition.Y },
        new ColumnLayout { Alignment = Anchor.BottomRight, Spacing = 24 },
    };

    protected override void OnUpdate()
    {
        var room = Node.Children.Count > 0 && HasNeighbour() ? RoomForNeighbour : 0;
        if (m_room == room) return;
        m_room = room;
        Node.Rect!.AnchoredPosition = Node.Rect.AnchoredPosition with { Y = m_floor + room };
        // No offer lies on a number.
        Field.SetBottomPadding(this, room);
    }

    protected override void OnEnabled() =>
        m_subscription = Core.BonusCreatedCommand.Subscribe(bonus => Container.Instantiate(Template.Of<ImpulsiveRewardedBonusTemplate>(), Node).Offer(bonus));

    protected override void OnDisabled() => m_subscription?.Dispose();

    /// <summary>Asked in every frame, so it must not take memory as a delegate would.</summary>
    bool HasNeighbour()
    {
        foreach (var neighbour in m_neighbours)
            if (ReachesHere(neighbour)) return true;
        return false;
    }

    bool ReachesHere(Node neighbour) => neighbour.ActiveInHierarchy
        && neighbour.TransformPoint(new(neighbour.Rect!.Rect.XMax, 0, 0)).X > Node.TransformPoint(new(Node.Rect!.Rect.XMin, 0, 0)).X;
}
