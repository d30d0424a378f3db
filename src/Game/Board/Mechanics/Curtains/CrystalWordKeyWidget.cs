/*
 * Carries the keys on a word that opens another one. Initialize comes first, as SetKeysCount needs
 * its symbols config; then the keys can be painted and sent off, since both walk the items already
 * spawned. PlayUnlockKeyAnimation puts all flights into one sequence, which ends when the last key
 * has vanished.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>The keys that a word gives when it is solved. The word itself is played as ever.</summary>
public sealed class CrystalWordKeyWidget : BaseWordCrystalCurtainWidget
{
    internal float m_startDelay = 0.15f;
    internal TweenFadeParameters m_borderFadeParameters = TweenSets.Fade(1, 0, 0.3f);

    [Inject] readonly NodePool<CrystalWordKeyItemWidget> m_pool = null!;

    public override bool IsLocker => false;
    public IReadOnlyList<CrystalWordKeyItemWidget> KeyItems => Items.Views;

    /// <summary>The place of the covered word on the board.</summary>
    public int ConnectedWordIndex { get; private set; }

    SpawnedViews<CrystalWordKeyItemWidget> Items => field ??= new(m_pool);

    public void SetConnectedWord(int wordIndex) => ConnectedWordIndex = wordIndex;

    public override void DeInitialize()
    {
        base.DeInitialize();
        // Each key's flight runs under its own id, so it is killed here before the pool can hand
        // the key out again.
        foreach (var item in KeyItems) item.DeInitialize();
        Items.DespawnAll();
    }

    /// <summary>
    /// Adds to the keys already there; DeInitialize empties the row.
    /// </summary>
    public override void SetKeysCount(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var item = Items.Spawn();
            item.Node.SetParent(m_itemsContainer.Node, keepWorldPlacement: false);
            item.Initialize();
            item.UpdateSize(m_symbolsConfig);
        }
        LayOutItems(m_symbolsConfig.CrystalWordCurtainKeySpacing);
    }

    public override void UpdateVisualData(CrystalWordCurtainVisualData data)
    {
        base.UpdateVisualData(data);
        foreach (var item in KeyItems) item.UpdateVisualData(data);
    }

    /// <param name="stepCallback">Called for each key as it lands.</param>
    public Sequence PlayUnlockKeyAnimation(Action stepCallback)
    {
        var sequence = new Sequence(this).AppendPause(m_startDelay).Append(m_borderGroup.DOFade(m_borderFadeParameters));
        // The flights join the border's fade, so the first sets out with it and the others follow
        // by their index. With three keys stepCallback runs three times.
        foreach (var (i, item) in KeyItems.Index()) sequence.Join(item.PlayFlyAnimation(i, stepCallback));
        return sequence;
    }

    public void PlayLockAnimation()
    {
        foreach (var item in KeyItems) item.PlayLockAnimation();
    }
}
