using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A cell that shows the place of a card for as long as it waits for one.</summary>
public sealed class SolitaireFieldCellController : CellController
{
    [Wired] internal CanvasGroup m_letterBgSource = null!;

    public override void InitLocker(ICellLocker blocker)
    {
        base.InitLocker(blocker);
        ShowPlace(false);
    }

    public override void LockerDestroyed(bool isHint)
    {
        base.LockerDestroyed(isHint);
        ShowPlace(!IsCompleted());
        m_letterBgSource.Alpha = 0;
        new Sequence(m_letterBgSource).Append(m_letterBgSource.FadeTo(1, Kit.ArriveTime)).Join(m_letterBgSource.Node.DOScale(Kit.PopIn(), reset: true));
    }

    public override void CompleteLetter() => ShowPlace(false);

    protected override void InitInternal(
        int index, EncryptedSymbolData encryptedSymbolData, string value, WordController wordController, CellUserData? cellUserData)
    {
        base.InitInternal(index, encryptedSymbolData, value, wordController, cellUserData);
        ShowPlace(!IsCompleted());
    }

    void ShowPlace(bool isShown)
    {
        Tweens.Kill(m_letterBgSource, complete: true);
        m_letterBgSource.Node.ActiveSelf = isShown;
    }
}

/// <summary>Below a letter that arrives, its card is seen for a moment.</summary>
public sealed class SolitaireFieldCellAnimationController : CellAnimationController
{
    [Wired] internal CanvasGroup m_cardSource = null!;
    [Wired] internal Shape m_cardFrameSource = null!;

    public override void Dispose()
    {
        base.Dispose();
        m_cardSource.Node.ActiveSelf = false;
    }

    protected override void PlayResolveAnimation(Action? onComplete)
    {
        ShowCard(CharacterSource.Color);
        base.PlayResolveAnimation(onComplete);
    }

    protected override void PlayHintAnimation(Action? onComplete)
    {
        base.PlayHintAnimation(onComplete);
        ShowCard(Kit.Gold);
    }

    protected override void PlayResolveWordStartAnimation(Action? onComplete)
    {
        base.PlayResolveWordStartAnimation(onComplete);
        CipherSource.Node.Bounce(1.2f).SetId(this);
    }

    void ShowCard(Color frame)
    {
        var card = m_cardSource.Node;
        (card.ActiveSelf, m_cardSource.Alpha, m_cardFrameSource.BorderColor) = (true, 1, frame);
        new Sequence(this).Append(card.Bounce(1.2f)).Append(m_cardSource.FadeTo(0, Kit.ArriveTime)).OnKill(() => card.ActiveSelf = false);
    }
}

/// <summary>A word that is given whole lies lower than the places of cards beside it.</summary>
public sealed class SolitaireFieldWordController : WordController
{
    internal float m_longWordHeight = 122;

    public override void MarkAsLongWord()
    {
        base.MarkAsLongWord();
        SetViewCellsCipherIndex(false);
        Rect.SetLength(1, m_longWordHeight);
        RebuildLayout();
    }
}

sealed class SolitaireCellTemplate : CellTemplate<SolitaireFieldCellController, SolitaireFieldCellAnimationController>
{
    protected override IEnumerable<Node> Ground(SolitaireFieldCellController cell, SolitaireFieldCellAnimationController animation) =>
    [
        Frame("Place", out cell.m_letterBgSource, new Shape { Color = Kit.CardColor.WithAlpha(0.8f), Corners = Corner }, alpha: 1),
        Frame("Card", out animation.m_cardSource, animation.m_cardFrameSource = new Shape
        {
            Color = Kit.CardColor, Corners = Corner, BorderWidth = 4, Shadow = new(Kit.Ink.WithAlpha(0.15f), new(0, -4), 12),
        }),
    ];
}

sealed class SolitaireWordTemplate : WordTemplate<SolitaireFieldWordController>;

public sealed class SolitaireCellsPool : CellsPool;

public sealed class SolitaireWordsPool : WordsPool;

/// <summary>Rows, locks and bombs are those of all boards.</summary>
public sealed class SolitaireGameplayFactory(SolitaireWordsPool words, SolitaireCellsPool cells, RowsPool rows, BlockersPool blockers, BombsPool bombs)
    : DefaultGameplayFactory(words, cells, rows, blockers, bombs);
