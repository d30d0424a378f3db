/*
 * Collects the revive processors required at the moment, shows one item and one piece of message
 * for each, and later has the same processors carry out the revive. Initialize fixes the list;
 * ProcessRevive and GetReviveMaskData work on it, so they have nothing to act on before Initialize
 * or after DeInitialize. The spawned items belong to the widget and are disposed with it.
 */
using System.Text;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Play.Defeat;

/// <summary>Shows what a revive restores now, and restores it.</summary>
public class ReviveWidget : UiComponent
{
    internal bool m_spawnItems = true;
    [Wired] internal UiRect m_itemsContainer = null!;
    internal Glyphora? m_reviveText;
    internal string m_reviveTextFormatKey = "Continue N";
    internal bool m_isOffer;

    readonly List<IReviveProcessor> m_currentReviveProcessors = [];
    readonly List<ReviveItemWidget> m_spawnedItems = [];

    [Inject] ReviveProcessorsContainer ReviveProcessorsContainer { get; set; } = null!;
    [Inject] ReviveItemGenerator ReviveItemGenerator { get; set; } = null!;

    protected IReadOnlyList<ReviveItemWidget> SpawnedItems => m_spawnedItems;

    public virtual void Initialize()
    {
        // Clearing first lets a repeated call rebuild the list instead of doubling processors and
        // items.
        DeInitialize();
        m_currentReviveProcessors.AddRange(ReviveProcessorsContainer.GetRequiredProcessors());
        var text = new StringBuilder();
        foreach (var processor in m_currentReviveProcessors)
        {
            // m_isOffer has to stay the same from here until ProcessRevive, which passes it again;
            // otherwise the count shown and the revive given could differ.
            var count = processor.GetReviveCount(m_isOffer);
            if (m_spawnItems) SpawnItem(processor, count);
            text.Append(processor.GetReviveMessage(count)).Append(' ');
        }
        UpdateReviveText(text);
    }

    public virtual void DeInitialize()
    {
        m_currentReviveProcessors.Clear();
        // An item may be gone before its list is cleared, so only those that still exist are
        // disposed.
        foreach (var item in m_spawnedItems)
            if (Exists(item)) item.Dispose();
        m_spawnedItems.Clear();
    }

    public virtual void ProcessRevive()
    {
        foreach (var processor in m_currentReviveProcessors) processor.ProcessRevive(m_isOffer);
    }

    /// <summary>Where in the world everything lies that a revive restores; null when it lies nowhere.</summary>
    public Rect? GetReviveMaskData() => m_currentReviveProcessors.GetMaskArea();

    protected virtual void UpdateReviveText(StringBuilder text) => m_reviveText?.SetText(Terms.Translate(m_reviveTextFormatKey, text.ToString().TrimEnd()));

    protected override void OnDestroyed() => DeInitialize();

    void SpawnItem(IReviveProcessor processor, int count)
    {
        var item = ReviveItemGenerator.GenerateReviveItem(processor.ReviveItemId);
        item.UpdateCounter(count);
        item.Node.SetParent(m_itemsContainer.Node, keepWorldPlacement: false);
        m_spawnedItems.Add(item);
    }
}
