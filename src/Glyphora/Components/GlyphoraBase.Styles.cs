using Zarnock.Engine;

namespace Halvane;

// What markup means and which effects apply: the text's own styles, then those of its presets, then those of the whole program.
partial class GlyphoraBase
{
    /// <summary>Other styles, modifiers or sources take part now.</summary>
    public event Action? StyleGraphChanged;

    /// <summary>Grows whenever the set of styles is another one.</summary>
    public int StyleGraphRevision { get; internal set; }

    /// <summary>All styles that apply, in their order. Those of presets are the text's own copies.</summary>
    internal StyleRuntimeSet RuntimeStyles => styleRuntime ??= new(this);

    /// <summary>The order in which the modifiers of all these draw.</summary>
    internal LayerOrder LayerOrder => layerOrder ??= new(this);

    /// <summary>The program's own preset, if the text uses it.</summary>
    internal StylePreset? GlobalStylePreset => useGlobalStylePreset && Exists(GlyphoraSettings.GlobalStylePreset) ? GlyphoraSettings.GlobalStylePreset : null;

    /// <summary>The text's own styles and presets; null before there are any.</summary>
    internal IReadOnlyList<Style>? LocalStyles => styles;
    internal IReadOnlyList<StylePreset>? LocalPresets => stylePresets;

    internal bool HasAnyStyles => styles is { Count: > 0 } || HasAnyStylePresets;

    internal bool HasAnyStylePresets
    {
        get
        {
            for (var i = 0; i < stylePresets?.Count; i++)
                if (Exists(stylePresets[i]) && stylePresets[i].Styles.Count > 0) return true;
            return GlobalStylePreset is { Styles.Count: > 0 };
        }
    }

    /// <summary>Adds markup that has an effect of its own, such as one for line ends.</summary>
    public void AddRule(ParseRule? rule)
    {
        if (rule is null) return;
        if (rule.IsStandalone) Styles.Add(new Style { Source = rule });
        else Log.Error($"[Glyphora] Rule {rule.GetType().Name} is not standalone. Add a Style with a modifier instead.", this);
    }

    public bool RemoveRule(ParseRule? rule)
    {
        for (var i = 0; rule is not null && i < Styles.Count; i++)
        {
            if (Styles[i].Source != rule || Styles[i].Modifier is not null) continue;
            Styles.RemoveAt(i);
            return true;
        }
        return false;
    }

    static void ValidateStylesMutation(in StateListMutation<Style> mutation) => Style.ValidateCollection(in mutation);

    void ApplyStylesChange() => RuntimeStyles.ReconcileLocal();
    void RefreshStylePresetBindings() => RuntimeStyles.ReconcilePresets(setDirty: true);

    void ApplyGlobalStylePresetUsageChange()
    {
        if (Exists(GlyphoraSettings.GlobalStylePreset)) RefreshStylePresetBindings();
    }

    internal void RaiseStyleGraphChanged() => StyleGraphChanged?.Invoke();
}
