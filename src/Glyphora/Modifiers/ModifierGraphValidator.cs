using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Checks graphs of modifiers. The topology is sound when every modifier occurs once and no two have the same identity; a valid graph can moreover do
/// all that its presets and rules ask for. Either the first issue is thrown, or all are listed.
/// </summary>
public static partial class ModifierGraphValidator
{
    public static void ThrowIfInvalidTopology(BaseModifier? root)
    {
        if (root is null) return;
        using var graph = Graph.Rent();
        graph.VisitRoot("root", root);
    }

    /// <summary>Checks several graphs that must not share anything.</summary>
    /// <param name="roots">Null ones are passed over.</param>
    /// <param name="ownedOnly">Looks only at what the modifiers own as their state, not at copies that they made for a text.</param>
    public static void ThrowIfInvalidTopology<TList>(TList roots, bool ownedOnly) where TList : IReadOnlyList<BaseModifier?>
    {
        using var graph = Graph.Rent(ownedOnly: ownedOnly);
        for (var i = 0; i < roots.Count; i++)
            if (roots[i] is { } root) graph.VisitRoot("roots", root, i);
    }

    public static void ThrowIfInvalid(BaseModifier? root)
    {
        if (root is null) return;
        using var graph = Graph.Rent(configuration: true);
        graph.VisitRoot("root", root);
        graph.CheckChanges();
    }

    public static void ThrowIfInvalid(ModifierGraphPreset preset) => Validate(preset, null);

    public static void Validate(ModifierGraphPreset preset, List<ModifierGraphIssue>? result)
    {
        ArgumentNullException.ThrowIfNull(preset);
        using var graph = Graph.Rent(result, configuration: true);
        graph.VisitRoot("root", preset);
        graph.CheckChanges();
    }

    public static void Validate(StylePreset preset, List<ModifierGraphIssue> result)
    {
        ArgumentNullException.ThrowIfNull(preset);
        Validate(preset.Styles, "styles", result);
    }

    /// <summary>Checks all that a text is styled with.</summary>
    public static void Validate(GlyphoraBase text, List<ModifierGraphIssue> result)
    {
        ArgumentNullException.ThrowIfNull(text);
        Validate(text.Styles, "styles", result);
        for (var i = 0; i < text.StylePresets.Count; i++)
            if (EngineObject.Exists(text.StylePresets[i])) Validate(text.StylePresets[i].Styles, $"stylePresets[{i}].styles", result);
        if (text.GlobalStylePreset is { } global) Validate(global.Styles, "globalStylePreset.styles", result);
    }

    static void Validate(StateList<Style> styles, string path, List<ModifierGraphIssue> result)
    {
        ArgumentNullException.ThrowIfNull(result);
        for (var i = 0; i < styles.Count; i++)
        {
            if (styles[i]?.Modifier is not { } modifier) continue;
            using var graph = Graph.Rent(result, configuration: true);
            graph.VisitRoot($"{path}[{i}].modifier", modifier);
            graph.CheckChanges();
        }
    }

    /// <summary>Adds a modifier and all below it, each before its parts.</summary>
    public static void CollectNodes(BaseModifier? root, List<BaseModifier> result, bool ownedOnly)
    {
        ArgumentNullException.ThrowIfNull(result);
        if (root is null) return;
        using var graph = Graph.Rent(ownedOnly: ownedOnly, collected: result);
        graph.VisitRoot("root", root);
    }

    /// <summary>Adds those rules that the graph can carry out.</summary>
    public static void CollectConfiguredRules(BaseModifier? root, IReadOnlyList<RangeStateRule?> rules, List<RangeStateRule> result)
    {
        ArgumentNullException.ThrowIfNull(rules);
        ArgumentNullException.ThrowIfNull(result);
        using var graph = Graph.Rent();
        graph.VisitRoot("root", root);
        for (var i = 0; i < rules.Count; i++)
            if (rules[i] is { } rule && graph.IsConfigured(rule)) result.Add(rule);
    }

    /// <summary>The modifier that a modifier is a part of, however deep.</summary>
    public static BaseModifier? FindRoot(BaseModifier? node)
    {
        while (node?.AttachmentParent is { } parent) node = parent;
        return node;
    }

    public static ParameterCompositions GetComposition(ParameterComposition composition) =>
        composition > ParameterComposition.Custom ? ParameterCompositions.None : (ParameterCompositions)(1 << (int)composition);
}
