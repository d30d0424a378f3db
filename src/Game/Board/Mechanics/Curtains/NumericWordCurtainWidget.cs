/*
 * Covers a word until every number on the curtain has been opened by a solved cell. Initialize
 * lays the stripes, SetData adds the numbers, and SetUnlockIndexes then opens the saved ones.
 * PlayUnlockIndexAnimation marks a waiting number, flies a copy to it and opens it at the landing,
 * after which IsUnlocked tells whether PlayUnlockAnimation is due. Stripes, numbers and flying
 * copies are kept in separate lists, which DeInitialize empties into their pools.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>A striped curtain over a word, with the numbers of the letters that open it.</summary>
public sealed class NumericWordCurtainWidget : BaseWordCurtainWidget
{
    [Wired] internal UiRect m_localRoot = null!, m_scaleRoot = null!, m_itemsContainer = null!, m_indexesContainer = null!;
    [Wired] internal ManualLayoutGroup m_layoutGroup = null!, m_indexesLayoutGroup = null!;
    [Wired] internal Button m_button = null!;
    [Wired] internal LockerWidget m_lockerWidget = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    /// <summary>How far it reaches beyond its word on each side.</summary>
    internal float m_horizontalOffset = 8;
    internal TweenFadeParameters m_fadeParameters = TweenSets.Fade(1, 0, 0.2f, delay: 0.45f);

    /// <summary>A tug, and up it rolls.</summary>
    internal TweenScaleParameters m_scaleParameters1 = new TweenScaleParameters { DefaultScale = Vector3.One, Scale = new(1, 1.08f, 1) }.Lasting(0.15f, TweenEase.OutQuad,
        delay: 0.15f);
    internal TweenScaleParameters m_scaleParameters2 = new TweenScaleParameters { Scale = new(1, 0, 1) }.Lasting(0.35f, TweenEase.InQuad);

    [Inject] readonly NodePool<NumericWordCurtainPartWidget> m_pool = null!;
    [Inject] readonly NodePool<NumericWordCurtainIndexWidget> m_indexPool = null!;

    /// <summary>
    /// Set by SetData, which must therefore come before GetSaveData.
    /// </summary>
    NumericWordCurtainData m_currentData = null!;

    public override EWordCurtainType Type => EWordCurtainType.Index;
    public override bool IsLocker => !IsUnlocked;

    /// <summary>
    /// Also true while there are no numbers, as before SetData.
    /// </summary>
    public override bool IsUnlocked
    {
        get
        {
            // Asked for every cell in every move.
            for (var i = 0; i < Indexes.Views.Count; i++)
                if (!Indexes.Views[i].IsUnlocked) return false;
            return true;
        }
    }

    /// <summary>
    /// With 3 landed and 7 in flight the word is still locked, but nothing waits any more, so the
    /// curtain is opening.
    /// </summary>
    public override bool IsOpening => IsLocker && !Indexes.Views.Any(static index => index.IsWaiting);

    SpawnedViews<NumericWordCurtainPartWidget> Parts => field ??= new(m_pool);
    SpawnedViews<NumericWordCurtainIndexWidget> Indexes => field ??= new(m_indexPool);
    /// <summary>
    /// From the same pool as the numbers but in a list of their own, so copies count neither for
    /// IsUnlocked nor for the save.
    /// </summary>
    SpawnedViews<NumericWordCurtainIndexWidget> FlyIndexes => field ??= new(m_indexPool);
    NumericWordCurtainSizeData Sizes => m_symbolsConfig.NumericWordCurtainSizeData;

    /// <summary>An odd number, so that both ends look alike.</summary>
    public static int CountStripes(float width, float stripeMinWidth) => Math.Max((width / stripeMinWidth).GetLowerOdd(), 1);

    public override void Initialize(WordController word, SymbolsConfig symbolsConfig)
    {
        m_button.Clicked += OnButtonClick;
        // PlayUnlockAnimation switches the tap area off, so a reused curtain needs it back.
        m_button.Node.ActiveSelf = true;
        base.Initialize(word, symbolsConfig);
        // Comes last, because it reads the config and the choice of measures that the base call
        // sets.
        GenerateCurtain(word.RectTransform.Width + 2 * m_horizontalOffset);
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        // Their tweens run under their own ids, which the base's kill doesn't reach.
        foreach (var index in Indexes.Views.Concat(FlyIndexes.Views)) index.DeInitialize();
        Parts.DespawnAll();
        Indexes.DespawnAll();
        FlyIndexes.DespawnAll();
        if (IsDestroyed) return;
        m_button.Clicked -= OnButtonClick;
        m_lockerWidget.ResetWidget();
        (m_canvasGroup.Alpha, m_scaleRoot.Node.LocalScale) = (m_fadeParameters.DefaultAlpha, m_scaleParameters1.DefaultScale);
    }

    /// <summary>
    /// Moves and scales what is there. The stripes keep the measures they got in GenerateCurtain.
    /// </summary>
    public override void UpdateSize(SymbolsConfig symbolsConfig)
    {
        Rect.SizeDelta = Sizes.Size;
        m_localRoot.AnchoredPosition = m_useDefaultSizeSettings ? symbolsConfig.DefaultNumericWordCurtainPosition : symbolsConfig.CustomNumericWordCurtainPosition;
        (m_lockerWidget.Node.LocalScale, m_lockerWidget.Rect.AnchoredPosition) = (new(Sizes.LockerScale), Sizes.LockerPosition);
        (m_indexesContainer.Node.LocalScale, m_indexesContainer.AnchoredPosition) = (new(Sizes.IndexScale), Sizes.IndexPosition);
    }

    /// <summary>
    /// One locked number for each entry, in the order of the list, since saves refer to the places
    /// in this row.
    /// </summary>
    public void SetData(NumericWordCurtainData data)
    {
        m_currentData = data;
        foreach (var number in data.UnlockIndexesList)
        {
            var index = Indexes.Spawn();
            index.Node.SetParent(m_indexesContainer.Node, keepWorldPlacement: false);
            index.Initialize(number, isUnlocked: false);
        }
        m_indexesLayoutGroup.Recalculate();
    }

    /// <summary>Opens numbers by their places, as they were saved.</summary>
    public void SetUnlockIndexes(List<int> places)
    {
        // With the numbers 5, 9, 9 the place 2 opens the second 9. A place outside the row is
        // passed over.
        foreach (var place in places) Indexes.Views.ElementAtOrDefault(place)?.Unlock();
        // A curtain saved as fully open is hidden at once, without its animation.
        Node.ActiveSelf = !IsUnlocked;
    }

    /// <summary>A number that is on its way counts as open.</summary>
    public override WordCurtainSaveData GetSaveData() => new()
    {
        Index = m_currentData.WordIndex,
        SymbolIndexesList = m_currentData.UnlockIndexesList,
        CompletedIndexesList = [.. Indexes.Views.Index().Where(static index => !index.Item.IsWaiting).Select(static index => index.Index)],
    };

    /// <summary>
    /// With 9 twice on the curtain this stays true until both have been marked or opened.
    /// </summary>
    public bool HasLockedIndex(int number) => FindWaiting(number) is not null;

    /// <summary>A copy of a solved cell's number flies to its like on the curtain.</summary>
    public void PlayUnlockIndexAnimation(UiRect flyLayer, CellController cell, Action endCallback)
    {
        // With nothing to open there is no flight, but endCallback still runs, so a caller that
        // counts its cells gets a call for each.
        if (cell.Data.EncryptedSymbolData is not { } symbol || FindWaiting(symbol.Index) is not { } target)
        {
            endCallback();
            return;
        }
        // Marked before the flight, so the next cell with this number finds another target or
        // none.
        target.SetUnlocked();
        var copy = FlyIndexes.Spawn();
        copy.Node.SetParent(flyLayer.Node, keepWorldPlacement: false);
        copy.Initialize(symbol.Index, isUnlocked: true);
        (copy.Node.Position, copy.Node.LocalScale) = (cell.IndexTransform.Node.Position, new(Sizes.IndexScale));
        // The target is turned into the layer's space, in which the copy moves. The distance runs
        // from the curtain to the cell's word, so copies from different cells of one word fly
        // equally long.
        copy.PlayFlyAnimation(flyLayer.Node.InverseTransformPoint(target.Node.Position), Vector3.Distance(Node.Position, cell.Word.Node.Position), Land, () =>
        {
            copy.DeInitialize();
            FlyIndexes.Despawn(copy);
        });

        void Land()
        {
            // Opened before endCallback, so that IsUnlocked already counts this number there.
            target.Unlock();
            target.PlayExplodeEffect();
            endCallback();
        }
    }

    public override void PlayUnlockAnimation(Action? callback)
    {
        // Its word can be played from now on.
        m_button.Node.ActiveSelf = false;
        m_lockerWidget.PlayUnlockAnimation();
        // The id lets Tweens.Kill(this) reach the fade. It ends after 0.45 + 0.2 = 0.65 s,
        // together with the cloth's 0.15 + 0.15 + 0.35.
        m_canvasGroup.DOFade(m_fadeParameters).SetId(this);
        new Sequence(this).Append(m_scaleRoot.Node.DOScale(m_scaleParameters1)).Append(m_scaleRoot.Node.DOScale(m_scaleParameters2)).OnComplete(() =>
        {
            // Hidden and reset before the callback, which may then put the curtain away.
            Node.ActiveSelf = false;
            m_lockerWidget.ResetWidget();
            callback?.Invoke();
        });
    }

    /// <summary>The word is free as soon as the numbers have landed.</summary>
    public override void FinishOpening()
    {
        // Completing a copy runs its landing and then takes it out of FlyIndexes, so the loop
        // needs a list of its own. The roll-up isn't completed here.
        foreach (var copy in FlyIndexes.Views.ToArray()) Tweens.Kill(copy, complete: true);
    }

    public void OnButtonClick() => m_lockerWidget.PlayLockedAnimation();

    /// <summary>
    /// The first like number in the row that waits, or null if there is none.
    /// </summary>
    NumericWordCurtainIndexWidget? FindWaiting(int number) => Indexes.Views.FirstOrDefault(index => index.Index == number && index.IsWaiting);

    void GenerateCurtain(float width)
    {
        // A width of 310 with a minimum of 50 gives 6.2, so 5 stripes of 62 each. Rounding down
        // keeps them from getting narrower than the minimum, and a curtain below it gets a single
        // stripe.
        var (count, height) = (CountStripes(width, Sizes.PartMinWidth), m_useDefaultSizeSettings ? Sizes.PartHeight : Sizes.CustomPartHeight);
        for (var i = 0; i < count; i++)
        {
            var part = Parts.Spawn();
            part.Node.SetParent(m_itemsContainer.Node, keepWorldPlacement: false);
            part.Initialize(new(width / count, height), colorIndex: i);
        }
        m_itemsContainer.SetLength(1, height);
        // Once, after all stripes have their size.
        m_layoutGroup.Recalculate();
    }
}
