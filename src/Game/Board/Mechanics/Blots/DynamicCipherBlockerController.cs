using Zarnock.Engine.Composition;

namespace Zarnock.Game.Board;

/// <summary>A blot that covers the number of a cell and moves on after each letter, until its own cell gets the right one.</summary>
public sealed class DynamicCipherBlockerController(NodePool<DynamicCipherBlockerView> pool, DynamicCipherBlockersConfig config)
{
    DynamicCipherBlockerView? m_view;
    CellController? m_cellController;

    public event Action<DynamicCipherBlockerController>? EventDynamicCipherBlockerDied;

    public void ActivateDynamicCipherBlocker(CellController cell)
    {
        m_view ??= pool.Spawn();
        m_view.Node.SetParent(cell.Transform.Node, keepWorldPlacement: false);
        m_view.Activate();
        m_cellController = cell;
        cell.DynamicCipherBlockerController = this;
        HideCurrentCellCipher();
    }

    public void HideCurrentCellCipher() => m_cellController?.FadeCipher(0, config.CipherFadeOutDuration, config.CipherFadeOutDelay);

    public void ShowCurrentCellCipher() => m_cellController?.FadeCipher(1, config.CipherFadeInDuration, config.CipherFadeInDelay);

    /// <summary>The new cell is taken at once, though the blot arrives later.</summary>
    public void MigrateDynamicCipherBlocker(CellController cell)
    {
        ShowCurrentCellCipher();
        LeaveCell();
        m_cellController = cell;
        cell.DynamicCipherBlockerController = this;
        m_view?.AnimateDisappear(ActivateInCurrentCell);
    }

    public void ActivateInCurrentCell()
    {
        if (m_cellController is { } cell) ActivateDynamicCipherBlocker(cell);
    }

    public void KillDynamicCipherBlocker()
    {
        m_cellController?.ShowCipher();
        LeaveCell();
        m_view?.AnimateDestroyed(ReleaseView);
        EventDynamicCipherBlockerDied?.Invoke(this);
    }

    /// <summary>There is nowhere to go. The blot may still have been on its way to its cell.</summary>
    public void AnimateRespawn() => m_view?.AnimateDisappear(ActivateInCurrentCell);

    /// <summary>The board goes.</summary>
    public void DeactivateInstantly()
    {
        m_cellController?.ShowCipher();
        LeaveCell();
        ReleaseView();
    }

    void LeaveCell()
    {
        if (m_cellController?.DynamicCipherBlockerController == this) m_cellController.DynamicCipherBlockerController = null;
        m_cellController = null;
    }

    void ReleaseView()
    {
        if (m_view is not { } view) return;
        m_view = null;
        view.Stop();
        if (!view.IsDestroyed) pool.Despawn(view);
    }
}
