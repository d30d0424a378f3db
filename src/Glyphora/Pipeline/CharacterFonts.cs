namespace Halvane;

/// <summary>Which font draws each character of a text: the text's own are asked in their order, then the computer's.</summary>
sealed class CharacterFonts(GlyphoraBuffers buffers)
{
    /// <summary>The font found for each character. 0 for emoji and what no font has: <see cref="RunItemizer"/> finds one.</summary>
    public PooledBuffer<int> ids;

    /// <summary>The registered language of <see cref="GlyphoraSettings.Language"/>, as of the last <see cref="RefreshLanguage"/>.</summary>
    public byte SettingsLanguage { get; private set; }
    string settingsLanguageTag = "";

    /// <summary>Set before the first text.</summary>
    public GlyphoraFontProvider Provider { get; set; } = null!;

    /// <summary>Takes over the language of the settings, before a text is looked at.</summary>
    public void RefreshLanguage()
    {
        var tag = GlyphoraSettings.Language ?? "";
        if (tag == settingsLanguageTag) return;
        settingsLanguageTag = tag;
        SettingsLanguage = LanguageRegistry.Register(tag);
    }

    /// <summary>The character's own language, or else that of the settings.</summary>
    public byte LanguageAt(byte[]? languages, int index) => languages is not null && languages[index] != 0 ? languages[index] : SettingsLanguage;

    /// <summary>Finds the fonts of the whole text.</summary>
    public void Resolve()
    {
        using var variations = Provider.BeginVariationPass();
        var bold = buffers.AttributeArray<ushort>(AttributeKeys.Bold);
        var italic = buffers.AttributeArray<byte>(AttributeKeys.Italic);
        var count = buffers.codepoints.count;
        ids.SetCountCleared(count);
        buffers.fontStyleRealizations.SetCountCleared(bold is null && italic is null ? 0 : count);
        buffers.fontStyleWeights.SetCountCleared(bold is null ? 0 : count);
        Resolve(0, count, bold, italic);
    }

    /// <summary>Finds the fonts of new characters in a text without styles, and returns them.</summary>
    public ReadOnlySpan<int> ResolveEdit(int start, int removed, int added)
    {
        var edited = ids.Splice(start, removed, added);
        edited.Clear();
        Resolve(start, start + added, bold: null, italic: null);
        return edited;
    }

    void Resolve(int start, int end, ushort[]? bold, byte[]? italic)
    {
        // Questions to the computer are collected, and answered together for a second look.
        using var batch = SystemFont.BeginResolutionBatch();
        bool anyDeferred;
        do anyDeferred = new FontFacePass(this, buffers, bold, italic).Run(start, end);
        while (anyDeferred && batch.ResolvePending());
    }

    /// <summary>Records which font draws a range of characters, and how it meets the style they ask for.</summary>
    public void Assign(int start, int end, in ResolvedFontInstance instance)
    {
        var length = end - start;
        ids.data.AsSpan(start, length).Fill(instance.fontId);
        if (buffers.fontStyleRealizations.count > 0) buffers.fontStyleRealizations.data.AsSpan(start, length).Fill((byte)instance.realization);
        if (buffers.fontStyleWeights.count > 0) buffers.fontStyleWeights.data.AsSpan(start, length).Fill(instance.effectiveWeight);
        if (!instance.IsVariableInstance) return;
        buffers.variationMap ??= [];
        buffers.variationMap[instance.fontId] = new VariationRunInfo
        {
            baseFontHash = instance.font!.FontDataHash,
            varHash48 = instance.varHash48,
            hbVariations = instance.hbVariations,
            ftCoords = instance.ftCoords,
        };
    }
}
