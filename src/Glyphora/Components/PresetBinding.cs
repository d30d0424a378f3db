namespace Halvane;

/// <summary>A style preset and its copies for one text, in the same order.</summary>
sealed class PresetBinding
{
    Style[] sourceStyles;

    public PresetBinding(StylePreset preset, StyleRuntimeSet sink)
    {
        Preset = preset;
        sourceStyles = [.. preset.Styles];
        RuntimeStyles = StylePreset.CreateRuntimeStyles(preset);
        foreach (var style in RuntimeStyles) style.SetChangeSink(sink);
        Version = preset.Version;
    }

    public StylePreset Preset { get; }
    public Style[] RuntimeStyles { get; private set; }

    /// <summary>The preset's, when the copies were last like it.</summary>
    public int Version { get; set; }

    public bool IsStale => Version != Preset.Version;

    /// <summary>Repeats one change on the copy of what changed; false when that is not enough.</summary>
    public bool TryReplay(in StylePresetChange change)
    {
        if (change.RangeSource is not null || change.StateSource is not { } source || !change.Member.IsValid) return false;
        if (change.Structural && (source != change.Style || change.Member != Style.Members.Disabled)) return false;
        var index = Array.IndexOf(sourceStyles, change.Style);
        if ((uint)index >= (uint)RuntimeStyles.Length) return false;
        var copy = RuntimeStyles[index];
        return change.Modifier is null
            ? ((IStateMemberReplay)copy).ReplayStateMember(source, change.Member)
            : ModifierGraph.TryReplayState(copy.Modifier, change.Modifier, source, change.Member);
    }

    public bool Resync()
    {
        if (sourceStyles.Length != RuntimeStyles.Length)
            throw new InvalidOperationException("A style preset binding lost its authored-to-runtime correspondence.");
        Style[] authored = [.. Preset.Styles];
        var copies = new Style[authored.Length];
        var context = new StateCopyContext();
        var changed = authored.Length != sourceStyles.Length;
        for (var i = 0; i < authored.Length; i++)
        {
            var known = Array.IndexOf(sourceStyles, authored[i]);
            var canFollow = known >= 0 && context.TryReplay(RuntimeStyles[known], authored[i]);
            copies[i] = canFollow ? RuntimeStyles[known] : context.Copy(authored[i]);
            changed |= !canFollow || known != i;
        }
        (sourceStyles, RuntimeStyles, Version) = (authored, copies, Preset.Version);
        return changed;
    }
}
