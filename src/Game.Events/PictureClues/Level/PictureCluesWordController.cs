using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>A word that may have the level's picture in place of its numbers. Solving it gives the numbers away.</summary>
public sealed class PictureCluesWordController : WordController
{
    [Wired] internal Node m_clue = null!;
    [Wired] internal CanvasGroup m_clueGroup = null!;
    [Wired] internal Shape m_pictureImage = null!;
    internal TweenFadeParameters m_pictureFadeOutParameters = new TweenFadeParameters().Lasting(0.25f, TweenEase.InQuad);
    internal TweenFadeParameters m_cipherFadeInParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.35f, TweenEase.OutQuad, delay: 0.15f);

    [Inject] readonly PictureCluesBundleLoaderController m_bundleLoader = null!;

    public bool HasPicture { get; private set; }

    public override void MarkPictureState()
    {
        if (IsCompleted()) return;
        HasPicture = m_clue.ActiveSelf = true;
        (m_pictureImage.Sprite, m_clueGroup.Alpha) = (m_bundleLoader.GetCurrentSprite(), 1);
        m_clue.MoveLast();
        SetViewCellsCipherIndex(false);
    }

    public override void UpdateSize(SymbolsConfig symbolsConfig)
    {
        base.UpdateSize(symbolsConfig);
        (m_pictureImage.Rect.SizeDelta, m_clue.Rect!.AnchoredPosition) = (symbolsConfig.WordIconSize, symbolsConfig.WordIconPosition);
    }

    public override void DeInit()
    {
        HasPicture = m_clue.ActiveSelf = false;
        m_pictureImage.Sprite = null;
        base.DeInit();
    }

    protected override void ResolveWordAnimationEnded(List<CellController> cellsToAnimate, Action? onComplete)
    {
        base.ResolveWordAnimationEnded(cellsToAnimate, onComplete);
        if (!HasPicture) return;
        HasPicture = false;
        m_clueGroup.DOFade(m_pictureFadeOutParameters).SetId(this);
        foreach (var cell in Cells.Where(static cell => !cell.Data.IsPunctuation))
        {
            cell.FadeCipher(0, duration: 0);
            cell.SetViewCipherIndex(true);
            cell.IsHideCellIndex = false;
            if (cell.HasSecret()) cell.FadeCipher(m_cipherFadeInParameters.Alpha, m_cipherFadeInParameters.Duration, m_cipherFadeInParameters.Delay);
        }
    }
}
