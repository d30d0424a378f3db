using System.Numerics;

namespace Zarnock.Game.Board;

// While the active bomb is scrolled out of sight, a copy of it stands on the scroll bar.
public sealed partial class BombsController
{
    /// <summary>Null before the start, and on a board without a scroll bar.</summary>
    BombMarkerOnScrollView? m_marker;

    /// <summary>Not while the board is on its way to the bomb.</summary>
    bool m_markerFollowsScrolling = true;
    bool m_isMarkerFrozen;

    void SpawnMarker()
    {
        if (fieldController.ScrollRect.VerticalBar is not { } bar) return;
        m_marker = markerPool.Spawn();
        m_marker.Node.SetParent(bar.Node, keepWorldPlacement: false);
        (m_marker.Node.LocalScale, m_marker.Root.AnchoredPosition) = (Vector3.One, Vector2.Zero);
        m_marker.Init();
        fieldController.ScrollRect.ValueChanged += OnScrolled;
    }

    void DespawnMarker()
    {
        if (m_marker is not { } marker) return;
        m_marker = null;
        fieldController.ScrollRect.ValueChanged -= OnScrolled;
        marker.Dispose();
        if (!marker.IsDestroyed) markerPool.Despawn(marker);
    }

    void OnScrolled(Vector2 position)
    {
        if (!m_markerFollowsScrolling || m_marker is null || ActiveBomb is not { CellController: { } cell }) return;
        if (cell.IsCellVisibleOnField() != m_marker.IsShowed) return;
        if (!m_marker.IsShowed)
        {
            PlaceMarker(ActiveBomb)?.PlayShowAnimation(RefreshMarkerAlert);
            return;
        }

        m_marker.StopAlertAnimation(resetState: true);
        m_marker.PlayHideAnimation();
    }

    /// <summary>As far down the bar as the bomb is down the text.</summary>
    BombMarkerOnScrollView? PlaceMarker(BombView bomb)
    {
        if (m_marker is null) return null;
        var share = Math.Clamp(fieldController.GetCellScrollPosition(bomb.CellController!), 0, 1);
        m_marker.Root.AnchoredPosition = new(0, (0.5f - share) * fieldController.ScrollRect.VerticalBar!.Rect.Height);
        m_marker.SetCounter(bomb.BombData.CurrentMovesCount);
        return m_marker;
    }

    void OnAlertChanged(bool isOn)
    {
        if (m_marker is not { IsShowed: true } || m_isMarkerFrozen) return;
        if (isOn) m_marker.PlayAlertAnimation();
        else m_marker.StopAlertAnimation(resetState: true);
    }

    void RefreshMarkerAlert()
    {
        if (ActiveBomb is { IsAlertActiveReactiveProperty.Value: true }) OnAlertChanged(true);
    }
}
