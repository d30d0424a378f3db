using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A hole in the darkness over a screen.</summary>
/// <param name="BlockWithMask">It is cut off where the permitted area ends.</param>
/// <param name="Sprite">Its shape; round corners when none is given.</param>
/// <param name="CenterOffset">Stays between the hole and what it follows.</param>
/// <param name="Alpha">How much light comes through.</param>
/// <param name="IgnoreRaycast">Shows what lies below and lets nobody touch it.</param>
public readonly record struct TutorialFadeWidgetData(
    bool BlockWithMask, Sprite? Sprite, Vector3 Center, Vector3 CenterOffset, Vector3 Size, float Alpha = 1, bool IgnoreRaycast = false);

/// <summary>Darkens a screen but for its holes. They come and go in groups, each under an id.</summary>
public class BaseTutorialFadeWidget : BaseTutorialWidget
{
    [Wired] internal ITemplate<TutorialFadeItem> m_fadeItemTemplate = null!;
    [Wired] internal UiRect m_itemsContainer = null!;
    /// <summary>Holes in here are cut off at its edges.</summary>
    internal UiRect? m_itemsContainerWithRectMask;

    readonly List<TutorialFadeItem> m_spawnedItems = [];

    [Inject(Optional = true)] Container? Container { get; set; }

    /// <summary>A group that was removed is there, and empty.</summary>
    protected Dictionary<string, TutorialFadeData> CurrentData { get; } = [];

    /// <summary>Those in use, and those that wait to be used again.</summary>
    internal List<TutorialFadeItem> SpawnedItems => m_spawnedItems;

    public bool HasHoleOver(UiRect rect) => m_spawnedItems.Exists(item => item.IsOver(rect));

    public override Tween Hide()
    {
        foreach (var item in m_spawnedItems) item.Hide();
        CurrentData.Clear();
        return base.Hide();
    }

    /// <summary>Lets the light in for a while. The holes stay.</summary>
    public virtual void HideInFade() => Fade(0, m_hideDuration);

    public virtual void ShowFromFade() => Fade(1, m_showDuration);

    public virtual void AddFade(string id, in TutorialFadeWidgetData data, UiRect? followTransform = null, bool useLocalPosition = false)
    {
        if (!CurrentData.TryGetValue(id, out var group)) CurrentData[id] = group = new();
        var item = GetItem();
        group.AddItem(item);

        var place = data.Center + data.CenterOffset;
        if (useLocalPosition) item.Node.LocalPosition = place;
        else item.Node.Position = place;
        item.Node.LocalPosition = item.Node.LocalPosition with { Z = 0 };
        item.Init(data.Sprite, data.Size, followTransform, data.CenterOffset);
        item.SetAlpha(data.Alpha);
        UpdateItemRaycast(item, data.IgnoreRaycast);
        item.Node.SetParent((data.BlockWithMask ? m_itemsContainerWithRectMask ?? m_itemsContainer : m_itemsContainer).Node);
    }

    public virtual void RemoveFade(string id)
    {
        if (CurrentData.TryGetValue(id, out var group)) group.HideAllItems();
    }

    /// <summary>Says where holes that ask for it are cut off.</summary>
    public virtual void SetRectMask(UiRect rect)
    {
        if (m_itemsContainerWithRectMask is not { } mask) return;
        (mask.AnchorMin, mask.AnchorMax, mask.Pivot, mask.SizeDelta) = (Anchor.Center, Anchor.Center, rect.Pivot, rect.Size);
        mask.Node.Position = rect.Node.Position;
    }

    protected virtual void UpdateItemRaycast(TutorialFadeItem item, bool ignoreRaycast) { }

    protected virtual TutorialFadeItem GetItem()
    {
        var item = m_spawnedItems.Find(item => !item.IsActive);
        if (item is null)
        {
            m_spawnedItems.Add(item = Container?.Instantiate(m_fadeItemTemplate, m_itemsContainer.Node) ?? m_fadeItemTemplate.Create());
            if (item.Node.Parent is null) m_itemsContainer.Node.Add(item.Node);
        }
        item.Show();
        return item;
    }
}
