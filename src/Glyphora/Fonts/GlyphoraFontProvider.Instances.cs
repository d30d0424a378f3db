/*
 * Turns a font and a style request into a ResolvedFontInstance, with its id, effective weight and
 * the style parts that are real or synthetic. BuildInstance first tries the last answer, then lets
 * ApplyStyle translate the request into axis settings. ChooseVariation resolves these and
 * registers a variation if they differ from the font's defaults. What the axes can't deliver is
 * marked for synthesis where the request allows it.
 */
namespace Halvane;

// From a font and a request to what draws the text: the font as it is, or an instance of a variable one.
partial class GlyphoraFontProvider
{
    /// <summary>
    /// Request and answer sit in one object, so a thread that reads the field once can't pair one
    /// request with the answer to another.
    /// </summary>
    sealed record LastInstance(FontFaceRequest Request, ResolvedFontInstance Instance);

    /// <summary>The last answer: most characters of a text ask the same. Shaping threads ask too, so it is replaced whole.</summary>
    volatile LastInstance? lastInstance;

    /// <summary>
    /// Fails just for a null font. It doesn't check whether the font has the characters; callers do
    /// that where it matters.
    /// </summary>
    bool BuildInstance(GlyphoraFont.Core? font, in FontFaceRequest request, out ResolvedFontInstance instance)
    {
        instance = default;
        if (font is null) return false;
        if (lastInstance is { } last && font == last.Instance.font && request.Equals(last.Request))
        {
            instance = last.Instance;
            // This shortcut skips RegisterVariationInstance, so the use of the variation has to be
            // noted here.
            if (instance.IsVariableInstance) MarkVariationUsed(instance.fontId);
            return true;
        }

        instance.font = font;
        instance.fontId = GetFontId(font);
        font.GetDefaultStyle(out var weight, out var slanted);
        if (request.hasVariation || request.requestsWeight || request.requestsSlant) ApplyStyle(font, request, ref instance, ref weight, ref slanted);
        instance.effectiveWeight = (ushort)weight;
        // A variation was registered in ChooseVariation under its own id; a font used as it is
        // gets registered here.
        if (!instance.IsVariableInstance) RegisterFont(instance.fontId, font);

        lastInstance = new(request, instance);
        return true;
    }

    void ApplyStyle(GlyphoraFont.Core font, in FontFaceRequest request, ref ResolvedFontInstance instance, ref int weight, ref bool slanted)
    {
        var axes = font.VariableAxes;
        // Works on a copy, since the style settings below are merged into it and the request must
        // stay as it is.
        var config = request.hasVariation ? request.variation : default;
        // A weight requested directly replaces the one in the variation, if the font has the axis.
        if (request is { requestsWeight: true, allowsRealWeight: true } && HasAxis(axes, FontVariation.axisTags[0]))
        {
            config.wght = new(request.weight);
            config.mask |= AxisMask.Wght;
        }
        if (request is { requestsSlant: true, allowsRealSlant: true })
        {
            GetSlantCapabilities(axes, out var canItal, out var canSlnt);
            // The italic axis goes before the slant axis, and just one of them is set here.
            if (canItal)
            {
                config.ital = new(1);
                config.mask |= AxisMask.Ital;
            }
            else if (canSlnt)
            {
                // An operating system's font may come slanted as asked already.
                var own = TryGetAxisValue(axes, font.DefaultAxisValues, FontVariation.axisTags[3], out var value) && MathF.Abs(value) > 0.01f ? value : 0;
                // A system font with a default slant of -10 keeps -10. Its axes can then equal the
                // defaults, and no extra variation is registered.
                config.slnt = new(font.isSystemFont && own != 0 ? own : -12);
                config.mask |= AxisMask.Slnt;
            }
        }
        if (HasSupportedAxis(axes, config.mask)) ChooseVariation(font, axes, config, ref instance, ref weight, ref slanted);

        if (request.requestsWeight)
        {
            // A weight at or above the asked one needs no synthesis: 700 serves a request for 600,
            // and 400 one for 300. If 700 is asked and 400 reached, synthetic weight is marked
            // where allowed.
            if (weight >= request.weight) instance.realization |= request.allowsRealWeight ? FontStyleRealization.RealWeight : 0;
            else if (request.allowsSyntheticWeight) instance.realization |= FontStyleRealization.SyntheticWeight;
        }
        if (request.requestsSlant)
        {
            if (request.allowsRealSlant && slanted) instance.realization |= FontStyleRealization.RealSlant;
            else if (request.allowsSyntheticSlant) instance.realization |= FontStyleRealization.SyntheticSlant;
        }
    }

    void ChooseVariation(
        GlyphoraFont.Core font, HB.hb_ot_var_axis_info_t[] axes, in VariationConfig config, ref ResolvedFontInstance instance, ref int weight, ref bool slanted)
    {
        // The rented array can be longer than the axes, with old values at its end, so just the
        // first axes.Length entries count.
        var values = ArrayPool<float>.Rent(axes.Length);
        try
        {
            FontVariation.ResolveAxes(config, axes, font.DefaultAxisValues, values);
            // The weight comes from the resolved axes, not from the request, so ApplyStyle can see
            // whether it falls short.
            if (TryGetAxisValue(axes, values, FontVariation.axisTags[0], out var wght)) weight = (int)Math.Clamp(MathF.Round(wght), 1, 1000);
            var hasItal = TryGetAxisValue(axes, values, FontVariation.axisTags[2], out var ital);
            var hasSlnt = TryGetAxisValue(axes, values, FontVariation.axisTags[3], out var slnt);
            // The font's italic flag decides just when it has neither axis. With an italic axis at
            // 0 and no slant axis, the result is upright, whatever the flag says.
            slanted = hasItal && ital >= 0.5f || hasSlnt && MathF.Abs(slnt) > 0.01f || !hasItal && !hasSlnt && font.faceInfoField.isItalic;

            // At the default values the font keeps its plain id, and BuildInstance registers it as
            // such.
            if (!AxisValuesEqual(values, font.DefaultAxisValues, axes.Length))
                instance.fontId = RegisterVariationInstance(
                    font, values, axes, out instance.varHash48, out instance.hbVariations, out instance.ftCoords);
        }
        finally
        {
            // The values belong to the pool again from here, so nothing may use this array after
            // registration.
            ArrayPool<float>.Return(values);
        }
    }

    /// <summary>
    /// Null or short arrays count as different, which leads to a registered variation. The values
    /// are compared in fixed point, so differences too small for that format don't create another
    /// instance.
    /// </summary>
    static bool AxisValuesEqual(float[]? left, float[]? right, int count)
    {
        if (left is null || right is null || left.Length < count || right.Length < count) return false;
        for (var i = 0; i < count; i++)
            if (FontVariation.ToFixed(left[i]) != FontVariation.ToFixed(right[i])) return false;
        return true;
    }
}
