/*
 * Picks, from the faces of one family, the one that suits a style request best and has a whole
 * character sequence. FindBestCoveringFace scores the faces with ScoreCandidate, lowest first, and
 * loads a face just when it leads on what is known of it without loading. A loaded face is scored
 * again from its real data and then checked with CoversSequence; if it fails, the next best is
 * tried. The axis helpers below also serve the code that builds variable instances. They rely on
 * FontVariation.axisTags, where index 0 is weight, 2 italic and 3 slant.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halvane;

// Which face of a family serves a request best.
partial class GlyphoraFontProvider
{
    /// <summary>The best face that has all the characters. A face is loaded only once it is the best that is left.</summary>
    static GlyphoraFont.Core? FindBestCoveringFace(in ResolvedFamily family, ReadOnlySpan<int> sequence, in FontFaceRequest request)
    {
        if (family.lookup.fonts is not { Length: > 0 } faces) return null;
        var rented = faces.Length > 64 ? ArrayPool<bool>.Rent(faces.Length) : null;
        var tried = rented is null ? stackalloc bool[64] : rented;
        // A rented array can still hold flags from its last use, and a stale true would hide a
        // face.
        tried.Clear();
        try
        {
            while (true)
            {
                // Each turn returns, loads a face or marks one as tried, so the loop ends once
                // loading has set IsMaterialized.
                var (best, bestScore) = (-1, int.MaxValue);
                for (var i = 0; i < faces.Length; i++)
                {
                    if (tried[i]) continue;
                    int score;
                    // Without known axes there is nothing to score. If style matters, -1 puts the
                    // face in front so that it is loaded and judged properly; otherwise 0 does.
                    if (!faces[i].IsMaterialized) score = faces[i].variableAxesKnown ? ScoreCandidate(faces[i], request) : request.NeedsFaceResolution ? -1 : 0;
                    else if (faces[i].ExistingRuntime is { } loaded) score = ScoreCandidate(loaded, request);
                    else
                    {
                        // Loading was tried and gave no font, so the face is out for this search.
                        tried[i] = true;
                        continue;
                    }
                    // The strict comparison leaves a tie with the face that comes first in the
                    // family.
                    if (score < bestScore) (best, bestScore) = (i, score);
                }
                if (best < 0) return null;
                if (!faces[best].IsMaterialized) _ = faces[best].Runtime; // then it is scored again, by what it really is
                else if (CoversSequence(faces[best].ExistingRuntime, sequence)) return faces[best].ExistingRuntime;
                else tried[best] = true;
            }
        }
        finally
        {
            ArrayPool<bool>.Return(rented);
        }
    }

    /// <summary>
    /// Works from the descriptor alone, so a face can be ranked without loading its font.
    /// </summary>
    static int ScoreCandidate(in FontFaceDescriptor face, in FontFaceRequest request)
    {
        FontAxes.ResolveStyle(face.faceInfo, face.variableAxes, face.defaultAxisValues, out var weight, out var slanted);
        return ScoreCandidate(face.variableAxes, weight, slanted, request);
    }

    static int ScoreCandidate(GlyphoraFont.Core font, in FontFaceRequest request)
    {
        font.GetDefaultStyle(out var weight, out var slanted);
        return ScoreCandidate(font.VariableAxes, weight, slanted, request);
    }

    /// <summary>Lower is better: first the axes it lacks, then the slant, then the weight.</summary>
    internal static int ScoreCandidate(HB.hb_ot_var_axis_info_t[]? axes, int defaultWeight, bool effectiveSlant, in FontFaceRequest request)
    {
        var mask = request.hasVariation ? request.variation.mask : AxisMask.None;
        // The steps are far apart so that a lower criterion can't outweigh a higher one: two
        // missing axes cost 2,000,000, a wrong slant 100,000. This needs the weight score to stay
        // below 100,000.
        var score = CountUnsupportedAxes(axes, mask) * 1_000_000;

        GetSlantCapabilities(axes, out var canItal, out var canSlnt);
        var wantsSlant = request is { requestsSlant: true, allowsRealSlant: true };
        // When real slant is not wanted or not allowed, a face that is slanted by default is the
        // one that pays.
        if (wantsSlant ? !(effectiveSlant || canItal || canSlnt) : effectiveSlant) score += 100_000;

        var hasWeightAxis = TryGetAxis(axes, FontVariation.axisTags[0], out var weightAxis);
        var wantsWeight = request is { requestsWeight: true, allowsRealWeight: true };
        var target = 400;
        // If real weight is not allowed, the face nearest 400 is sought, whatever weight was
        // asked. A weight set through the variation counts just when no weight is requested
        // directly.
        if (request.requestsWeight) target = request.allowsRealWeight ? request.weight : 400;
        else if (hasWeightAxis && mask.HasFlag(AxisMask.Wght) && request.variation.wght is { mode: AxisValueMode.Absolute, value: var asked } && float.IsFinite(asked))
            target = (int)Math.Clamp(MathF.Round(asked), 1, 1000);
        // A weight axis is judged by the nearest value it can reach: with a range of 300 to 700
        // and a target of 900, the face counts as 700.
        var weight = hasWeightAxis && (wantsWeight || mask.HasFlag(AxisMask.Wght))
            ? (int)MathF.Round(Math.Clamp(target, weightAxis.minValue, weightAxis.maxValue))
            : defaultWeight;
        score += FontStyleEncoding.CssWeightMatchScore(weight, target);

        if (axes is { Length: > 0 } && request.NeedsFaceResolution) score--; // a variable face wins a tie
        return score;
    }

    static bool TryGetAxis(HB.hb_ot_var_axis_info_t[]? axes, uint tag, out HB.hb_ot_var_axis_info_t axis)
    {
        var index = AxisIndex(axes, tag);
        axis = index < 0 ? default : axes![index];
        return index >= 0;
    }

    /// <summary>
    /// The position found here is also the index into arrays of axis values, so those must keep the
    /// order of the axes.
    /// </summary>
    static int AxisIndex(HB.hb_ot_var_axis_info_t[]? axes, uint tag) => axes is null ? -1 : Array.FindIndex(axes, axis => axis.tag == tag);

    static bool HasAxis([NotNullWhen(true)] HB.hb_ot_var_axis_info_t[]? axes, uint tag) => AxisIndex(axes, tag) >= 0;

    static bool TryGetAxisValue(HB.hb_ot_var_axis_info_t[]? axes, float[]? values, uint tag, out float value)
    {
        var index = AxisIndex(axes, tag);
        // The value array may be null or shorter than the axes; that counts as not found, with
        // value 0.
        var found = index >= 0 && index < (values?.Length ?? 0);
        value = found ? values![index] : 0;
        return found;
    }

    /// <summary>
    /// True when at least one axis in the mask exists: with two asked and one missing, 1 &lt; 2. An
    /// empty mask gives 0 &lt; 0, so false.
    /// </summary>
    static bool HasSupportedAxis([NotNullWhen(true)] HB.hb_ot_var_axis_info_t[]? axes, AxisMask mask) =>
        axes is not null && CountUnsupportedAxes(axes, mask) < int.PopCount((int)mask);

    static int CountUnsupportedAxes(HB.hb_ot_var_axis_info_t[]? axes, AxisMask mask)
    {
        var missing = 0;
        for (var i = 0; i < FontVariation.AxisCount; i++)
            if (((int)mask >> i & 1) != 0 && !HasAxis(axes, FontVariation.axisTags[i])) missing++;
        return missing;
    }

    static void GetSlantCapabilities(HB.hb_ot_var_axis_info_t[]? axes, out bool canItal, out bool canSlnt)
    {
        canItal = TryGetAxis(axes, FontVariation.axisTags[2], out var ital) && ital.maxValue >= 0.5f;
        // The slant range may lie on either side of zero, so the larger distance counts: -12 to 0
        // gives 12.
        canSlnt = TryGetAxis(axes, FontVariation.axisTags[3], out var slnt) && Math.Max(MathF.Abs(slnt.minValue), MathF.Abs(slnt.maxValue)) > 0.01f;
    }
}
