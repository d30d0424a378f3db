/*
 * Carries a sticker through its stay on a cell and back to its pool. Init ties it to a cell and
 * hides the number, and DestroySticker frees the cell and starts the fall. When the fall is over,
 * the sticker hands itself to the generator given in InitGenerator, which therefore has to be
 * called first. The tweens run with this component as their id, so one Kill stops them.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>A note stuck over the number of a cell.</summary>
public sealed class StickerController : UiComponent
{
    [Wired] internal UiRect m_root = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    /// <summary>Seconds from coming off to being used again.</summary>
    internal float m_destroyDelay = 1.45f;

    CellController? m_cellController;
    HiddenSymbolGenerator? m_hiddenSymbolGenerator;

    public void InitGenerator(HiddenSymbolGenerator generator) => m_hiddenSymbolGenerator = generator;

    public void Init(CellController cell)
    {
        m_cellController = cell;
        Node.SetParent(cell.Transform.Node, keepWorldPlacement: false);
        Rect.Stretch();
        cell.StickerController = this;
        cell.SetCipherActive(false);
        // A used sticker still carries the end of its last fall: transparent, turned, moved down
        // and inactive. The lines below undo each of these, once no tween can interfere.
        Tweens.Kill(this);
        m_canvasGroup.Alpha = 1;
        m_root.Node.LocalRotation = Quaternion.Identity;
        m_root.AnchoredPosition = Vector2.Zero;
        SetActive(true);
    }

    /// <summary>The cell is free at once; the note still falls.</summary>
    public void DestroySticker()
    {
        // The number comes back only if the cell isn't meant to hide its index, so other mechanics
        // that hide numbers keep their effect.
        if (m_cellController is { IsHideCellIndex: false } cell) cell.SetCipherActive(true);
        ResetCell();
        PlayDestroy();
    }

    public void ResetCell()
    {
        // The cell may carry another sticker by now, so the link is cleared only if it still
        // points here.
        if (m_cellController?.StickerController == this) m_cellController.StickerController = null;
        m_cellController = null;
    }

    public void DeInit()
    {
        Tweens.Kill(this);
        ResetCell();
        SetActive(false);
    }

    public void SetActive(bool isActive) => m_root.Node.ActiveSelf = isActive;

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>Lifts at one corner, tears off and sails down.</summary>
    void PlayDestroy()
    {
        Tweens.Kill(this);
        // The lift takes 0.12 s and the fall 0.5 s, so the movement ends at 0.62 s. The callback
        // is placed by time from the start, at 1.45 s by default.
        new Sequence(this)
            .Append(m_root.Node.LocalRotateTo(new Vector3(0, 0, 14), 0.12f).SetEase(TweenEase.OutQuad))
            .Append(m_root.MoveTo(new Vector2(24, -90), 0.5f).SetEase(TweenEase.InQuad))
            .Join(m_root.Node.LocalRotateTo(new Vector3(0, 0, -40), 0.5f).SetEase(TweenEase.InOutQuad))
            .Join(m_canvasGroup.FadeTo(0, 0.5f).SetEase(TweenEase.InQuad))
            .Insert(m_destroyDelay, () =>
            {
                // Switched off before it goes back, so it doesn't wait in the pool as an active
                // note.
                DeInit();
                m_hiddenSymbolGenerator?.Remove(this);
            });
    }
}
