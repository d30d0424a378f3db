using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>Covers a word until each of its slots has a key. They fill from the left.</summary>
public sealed class CrystalWordCurtainWidget : BaseWordCrystalCurtainWidget
{
    [Wired] internal UiRect m_localTransform = null!, m_scaleTransform = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Button m_button = null!;
    [Wired] internal Graphic m_lockerImage = null!;
    [Wired] internal LockerWidget m_lockerWidget = null!;

    /// <summary>By so much it is wider than a word of three letters, which has no room for the slots.</summary>
    internal float m_threeCharactersWordOffset = 48;
    internal TweenScaleParameters m_scaleInParameters = new TweenScaleParameters { Scale = new(1.12f) }.Lasting(0.35f, TweenEase.OutQuad, delay: 0.3f);
    internal TweenFadeParameters m_fadeOutParameters = TweenSets.Fade(1, 0, 0.35f, delay: 0.3f);
    internal float m_destroyDelay = 0.7f;

    [Inject] readonly NodePool<CrystalWordCurtainItemWidget> m_pool = null!;

    /// <summary>Those that have not set out yet.</summary>
    List<CrystalWordKeyWidget> m_keys = [];
    int m_currentLockCount;

    /// <summary>Also while it opens: the word is free when it has gone.</summary>
    public override bool IsLocker => true;
    public override bool IsUnlocked => m_currentLockCount < 1;
    public override bool CanGenerateEventCurrency => true;
    public override bool IsOpening => m_keys.Count == 0;

    SpawnedViews<CrystalWordCurtainItemWidget> Slots => field ??= new(m_pool);

    public override void Initialize(WordController word, SymbolsConfig symbolsConfig)
    {
        m_button.Clicked += OnButtonClick;
        m_button.IsInteractable = true;
        base.Initialize(word, symbolsConfig);
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        Slots.DespawnAll();
        m_keys = [];
        if (IsDestroyed) return;
        m_button.Clicked -= OnButtonClick;
        m_lockerWidget.ResetWidget();
        (m_canvasGroup.Alpha, m_scaleTransform.Node.LocalScale) = (1, Vector3.One);
    }

    public override void UpdateSize(SymbolsConfig symbolsConfig)
    {
        var size = m_useDefaultSizeSettings ? symbolsConfig.DefaultCrystalWordCurtainData : symbolsConfig.CustomCrystalWordCurtainData;
        m_localTransform.AnchoredPosition = size.AnchoredPosition;
        m_localTransform.SizeDelta = WordController?.GetWordString().Length == 3 ? size.Size with { X = m_threeCharactersWordOffset } : size.Size;
        m_lockerWidget.Node.LocalScale = new Vector3(symbolsConfig.CrystalWordCurtainLockScale);
    }

    public override void SetKeysCount(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var slot = Slots.Spawn();
            slot.Node.SetParent(m_itemsContainer.Node, keepWorldPlacement: false);
            slot.UpdateSize(m_symbolsConfig);
        }
        LayOutItems(m_symbolsConfig.CrystalWordCurtainItemSpacing);
    }

    public void SetLockedKeysCount(int count)
    {
        m_currentLockCount = count;
        foreach (var (i, slot) in Slots.Views.Index()) slot.SetLockedState(i >= Slots.Views.Count - count);
    }

    public override void UpdateVisualData(CrystalWordCurtainVisualData data)
    {
        base.UpdateVisualData(data);
        m_lockerImage.Color = data.BorderColor;
        foreach (var slot in Slots.Views) slot.UpdateVisualData(data);
    }

    public void SetKeys(List<CrystalWordKeyWidget> keys) => m_keys = keys;

    /// <summary>False when they have set out before.</summary>
    public bool RemoveKey(CrystalWordKeyWidget key) => m_keys.Remove(key);

    /// <summary>Where in the world one of the keys that have just set out is to land: behind those that are on their way still.</summary>
    /// <param name="index">Which of them.</param>
    /// <param name="count">How many they are.</param>
    public Vector3 GetLockedPosition(int index, int count) => Slots.Views[^(m_keys.Sum(static key => key.KeyItems.Count) + count - index)].Node.Position;

    public override void Unlock(int amount) => SetLockedKeysCount(m_currentLockCount - amount);

    public override void PlayUnlockAnimation(Action? callback)
    {
        m_lockerWidget.PlayUnlockAnimation();
        new Sequence(this).Append(m_scaleTransform.Node.DOScale(m_scaleInParameters)).Join(m_canvasGroup.DOFade(m_fadeOutParameters))
            .Append(() => m_button.IsInteractable = false);
        new Sequence(this).AppendPause(m_destroyDelay).Append(m_lockerWidget.ResetWidget).OnComplete(() => callback?.Invoke());
    }

    /// <summary>The keys land, and then it goes.</summary>
    public override void FinishOpening()
    {
        while (Tweens.IsPlaying(this)) Tweens.Kill(this, complete: true);
    }

    /// <summary>Shows where its keys are.</summary>
    public void OnButtonClick()
    {
        m_lockerWidget.PlayLockedAnimation();
        foreach (var key in m_keys) key.PlayLockAnimation();
    }
}
