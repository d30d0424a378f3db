/*
 * Shows pooled effects by id. The constructor gathers the templates of the bound EffectData;
 * ShowEffect finds one, borrows an instance from PoolManager and puts it under a node. Effects in
 * the world hang under EffectsRoot, those of the UI under the panel that PostLoadInit opens. A
 * playing effect gives itself back when its particles have died, so callers shouldn't hold on to
 * it.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Effects;

public sealed class EffectsModule : IEffectsModule, IPreLoadInit
{
    readonly PoolManager m_poolManager;
    readonly UIManager m_uiManager;
    readonly Dictionary<string, ITemplate<EffectComponent>> m_templates = [];

    public EffectsModule(PoolManager poolManager, UIManager uiManager, IEnumerable<EffectData> effects)
    {
        (m_poolManager, m_uiManager) = (poolManager, uiManager);
        // Add throws on a second effect with the same id, so a clash shows when the module is
        // made.
        foreach (var effect in effects) m_templates.Add(effect.EffectId, effect.EffectTemplate);
        Scene.Active.Add(EffectsRoot);
    }

    public int Order => 0;

    public Node EffectsRoot { get; } = new("[Effects Root]");
    public Node? UiEffectsRoot { get; private set; }

    /// <summary>
    /// UiEffectsRoot is null until the show action has run; effects asked for with inUI go under
    /// EffectsRoot meanwhile.
    /// </summary>
    public void PostLoadInit() =>
        m_uiManager.ShowPanel<EffectsPanelRoot>(showAction: () => UiEffectsRoot = m_uiManager.TryGetPanel<EffectsPanelRoot>()?.Node);

    public EffectComponent? ShowEffect(string id, Node parent)
    {
        if (Spawn(id) is not { } effect) return null;
        effect.Node.SetParent(parent, keepWorldPlacement: false);
        effect.Node.LocalPosition = Vector3.Zero;
        return effect;
    }

    public EffectComponent? ShowEffect(string id, Vector3 position, bool inUI, Quaternion? rotation = null)
    {
        if (ShowEffect(id, inUI && UiEffectsRoot is not null ? UiEffectsRoot : EffectsRoot) is not { } effect) return null;
        // Has to follow the other overload, which leaves the effect at its parent's origin.
        effect.Node.Position = position;
        // A pooled instance can still have the rotation of its last use, so it is reset when none
        // is given.
        effect.Node.Rotation = rotation ?? Quaternion.Identity;
        return effect;
    }

    EffectComponent? Spawn(string id)
    {
        if (m_templates.TryGetValue(id, out var template)) return m_poolManager.Spawn(template);
        Log.Warning($"There is no effect \"{id}\".");
        return null;
    }
}

/// <summary>An effect that can be asked for. Whoever has one binds it.</summary>
public sealed record EffectData(string EffectId, ITemplate<EffectComponent> EffectTemplate);

/// <summary>The place for effects over all screens.</summary>
public sealed class EffectsPanelRoot : UIPanelAnimated;

sealed class EffectsPanelRootTemplate : Template<EffectsPanelRoot>
{
    protected override Node Build(EffectsPanelRoot panel)
    {
        // One above the notices, so that effects aren't hidden behind them.
        panel.m_layerOrder = Kit.NoticeOrder + 1;
        return new("EffectsPanelRoot", rect: UiRect.Fill()) { panel };
    }
}

public sealed class EffectsModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        // The pool may be bound already by another installer, and is then shared.
        if (!Container.Has<PoolManager>()) Container.BindAll<PoolManager>();
        foreach (var (id, particles) in GameEffects.All) Container.Bind<EffectData>().From(new EffectData(id, new GameEffects.EffectTemplate(id, particles)));
        Container.BindAll<EffectsModule>();
    }
}
