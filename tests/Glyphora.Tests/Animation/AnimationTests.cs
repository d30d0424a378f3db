/*
 * Tests the modifiers that animate glyphs, the driver that runs their parameters along a timeline,
 * and the bridge that picks up fields written directly. Show builds a text whose tag "m" stands
 * for the modifier under test and records the mesh: faces keeps the four corners of a glyph by
 * cluster, meshes counts rebuilds. Drive builds on Show and adds a GlyphoraDriver, whose effect
 * Opacities reads back in percent. With PlaybackClock.Manual the test sets the time itself through
 * Phase, Playhead or Advance; otherwise host.Step moves it. The helpers work on the text of the
 * latest Show.
 */
using System.Numerics;
using System.Reflection;
using Halvane.Tests.Components;

namespace Halvane.Tests.Animation;

public sealed class AnimationTests : IDisposable
{
    readonly TextHost host = new();
    /// <summary>
    /// A later Show writes to the same keys, so a test that compares two texts must take its
    /// corners out before the second call. Glyphs that share a cluster overwrite each other, and
    /// the last one stays.
    /// </summary>
    readonly Dictionary<int, Vector3[]> faces = [];
    Glyphora text = null!;
    int meshes;

    public void Dispose() => host.Dispose();

    T Show<T>(string markup, T modifier, float width = 1000) where T : BaseModifier
    {
        text = host.Add(markup, width, 100);
        text.WordWrap = false;
        text.Styles.Add(Style.Tag(modifier, "m"));
        host.Step();
        var generator = text.MeshGenerator!;
        generator.onRebuildStart.Subscribe(() => meshes++);
        // The order int.MaxValue puts this after the modifiers' own handlers, so the corners are
        // read as the modifiers left them.
        generator.onGlyph.Subscribe(() => faces[generator.currentCluster] = generator.Vertices.AsSpan(generator.faceBaseIdx, 4).ToArray(), int.MaxValue);
        // The first step built the mesh before anyone listened. This second rebuild fills faces,
        // so meshes is no longer zero when Show returns and tests that count must reset it.
        text.SetDirty(GlyphoraDirty.Mesh);
        host.Step();
        return modifier;
    }

    PositionedGlyph[] Added => text.Buffers!.virtualPositionedGlyphs.Span.ToArray();
    /// <summary>
    /// The clean text with an underscore for each letter that a modifier hides, usually because it
    /// draws added glyphs in its place.
    /// </summary>
    string Seen => string.Concat(text.CleanText.ToArray().Select((letter, i) => text.Buffers!.IsHidden(i) ? '_' : letter));

    /// <summary>
    /// Glyphs carry only an id, so each is matched against the glyphs of a few candidate letters.
    /// First throws if none fits, which limits charsets in these tests to digits, X and Y.
    /// </summary>
    string Spelled(IEnumerable<PositionedGlyph> glyphs) =>
        string.Concat(glyphs.Select(glyph => "0123456789XY".First(letter => Shaper.GetGlyphIndex(text.FontProvider!.PrimaryFont, letter) == glyph.glyphId)));

    [Theory]
    [InlineData(typeof(BounceModifier), 1, 0, 0, 0.2419f, 1, 0)]
    [InlineData(typeof(BounceModifier), 1, 2, 0, 0, 1, 0)]
    [InlineData(typeof(WaveModifier), 1, 0, 0, 1.4383f, 1, 0)]
    [InlineData(typeof(PulseModifier), 5, 0, 0, 0, 1.1496f, 0)]
    [InlineData(typeof(SpinModifier), 0, 0.5f, 0, 0, 1, 90)]
    [InlineData(typeof(WobbleModifier), 1, 0, 0, 0, 1, 5.739f)]
    [InlineData(typeof(ShakeModifier), 0, 0.06f, -0.3534f, 0.0031f, 1, -5.419f)]
    [InlineData(typeof(FloatModifier), 0, 0, 1.5834f, -0.1659f, 1, 0)]
    public void Glyphs_move_by_the_formula_of_their_modifier(Type kind, int character, float phase, float dx, float dy, float scale, float degrees)
    {
        // The same letters without a tag give the position at rest. Tags are not part of the clean
        // text, so cluster numbers agree between the two texts.
        Show("nnnnnn", new EmptyModifier());
        var rest = faces[character];
        var modifier = (IPhaseModifier)Activator.CreateInstance(kind)!;
        (modifier.Clock, modifier.Phase) = (PlaybackClock.Manual, phase);
        Show("<m>nnnnnn</m>", (BaseModifier)modifier);
        // Corners 0 and 2 lie opposite each other, so their mean is the centre of the glyph.
        // Corners 0 and 3 span its bottom edge: the length gives the scale, the direction gives
        // the turn.
        var (moved, bottom) = ((faces[character][0] + faces[character][2] - rest[0] - rest[2]) / 2, faces[character][3] - faces[character][0]);
        Assert.Equal(
            [dx, dy, scale, degrees], [moved.X, moved.Y, bottom.Length() / (rest[3] - rest[0]).Length(), float.RadiansToDegrees(MathF.Atan2(bottom.Y, bottom.X))],
            (a, b) => Math.Abs(a - b) < 0.002f);
    }

    [Fact]
    public void A_clock_moves_each_of_many_ranges_by_its_own_parameters_and_a_manual_one_lets_it_rest()
    {
        // The first 299 ranges have parameters that keep them still; the last, at cluster 299, has
        // its own. A mix-up of parameters among many ranges would move the first or stop the last.
        var wave = Show(string.Concat(Enumerable.Repeat("<m=0 0>i</m>", 299)) + "<m=0 9,1,0>n</m>", new WaveModifier(), width: 5000);
        var (still, moving) = (faces[0][0], faces[299][0]);
        host.Step(30);
        Assert.Equal(still, faces[0][0]);
        Assert.InRange(faces[299][0].Y - moving.Y, 4, 4.5f);

        wave.Clock = PlaybackClock.Manual;
        // Changing the clock may itself cause a rebuild, so one step passes before counting
        // starts. After it the wave stands where its Phase puts it, close to the start, not where
        // the running clock had brought it.
        host.Step();
        meshes = 0;
        host.Step(5);
        Assert.Equal(0, meshes);
        Assert.InRange(faces[299][0].Y - moving.Y, -0.5f, 0);
    }

    /// <summary>
    /// A digit shows its value minus the roll left to it, and each further digit has 0.5 less to
    /// go. With Roll 2 the three fives stand at 3, 3.5 and 4, drawn as 3, then 3 and 4, then 4.
    /// With 0.25 the zero stands between 9 and 0, while the 3 has nothing left to roll and stays a
    /// normal letter.
    /// </summary>
    [Theory]
    [InlineData(0.25f, "0 x3", "_ x3", "90")]
    [InlineData(-1.5f, "3", "_", "45")]
    [InlineData(2, "5 5 5", "_ _ _", "3344")]
    public void Digits_roll_through_a_window_of_their_own_height(float roll, string digits, string seen, string drawn)
    {
        var rolling = Show($"<m=0.5>{digits}</m>", new RollingModifier { Roll = roll });
        Assert.Equal(seen, Seen);
        Assert.Equal(drawn, Spelled(Added));
        // Both neighbours of a rolling digit share its cluster, and each must be cut to the
        // window, without vanishing or growing taller.
        Assert.InRange(faces[0][1].Y - faces[0][0].Y, 1, 34);
        rolling.Roll = 0;
        host.Step();
        Assert.Equal((digits, 0), (Seen, Added.Length));
    }

    [Fact]
    public void Effects_measure_in_the_size_of_their_letters()
    {
        // The gap between two rolling digits must double with the letter size, and a wave must be
        // the same whichever of the two tags is the outer one.
        Assert.Equal(2 * Distance("<m>5</m>"), Distance("<m><size=200%>5</size></m>"), 0.01f);
        Assert.Equal(Wave("<m><size=300%>nnn</size></m>"), Wave("<size=300%><m>nnn</m></size>"), 0.01f);

        float Distance(string markup)
        {
            Show(markup, new RollingModifier { Roll = 0.3f });
            text.Styles.Add(Style.Tag(new SizeModifier(), "size"));
            host.Step();
            List<float> places = [];
            text.MeshGenerator!.onGlyph.Subscribe(() => places.Add(text.MeshGenerator.Vertices[text.MeshGenerator.faceBaseIdx].Y), int.MinValue);
            text.SetDirty(GlyphoraDirty.Mesh);
            host.Step();
            // A roll of 0.3 leaves the digit between two values, so exactly two glyphs are drawn
            // and their distance is one step of the roll.
            Assert.Equal(2, places.Count);
            return Math.Abs(places[1] - places[0]);
        }

        float Wave(string markup)
        {
            Show(markup, new WaveModifier { Clock = PlaybackClock.Manual, Phase = 0.25f });
            text.Styles.Add(Style.Tag(new SizeModifier(), "size"));
            host.Step(2);
            return faces[1][0].Y - faces[0][0].Y;
        }
    }

    [Fact]
    public void A_scrambled_text_decodes_from_its_start_and_then_rests()
    {
        // Of ten letters three are decoded. The o and its combining mark count as one, so four
        // code points are visible, and the space is never replaced: seven glyphs remain to be
        // drawn.
        var scramble = Show("<m>sho\u0308re light</m>", new ScrambleModifier { Progress = 0.3f, Charset = "XY" });
        var first = Spelled(Added);
        Assert.Equal(("sho\u0308__ _____", 7), (Seen, first.Length));
        host.Step(10);
        Assert.NotEqual(first, Spelled(Added));
        // A Progress beyond 1 counts as finished. From then on the text must not cause any
        // rebuild, though its clock still runs.
        scramble.Progress = 2;
        host.Step();
        meshes = 0;
        host.Step(5);
        Assert.Equal(("sho\u0308re light", 0, 0), (Seen, Added.Length, meshes));
    }

    [Fact]
    public void Each_letter_of_a_ligature_is_scrambled_and_no_soft_hyphen()
    {
        Show("<m>off\u00ADoffice</m>", new ScrambleModifier { Progress = 0, Charset = "X" });
        Assert.Equal("XXXXXXXXX", Spelled(Added));
        // Sorting and removing duplicates changes nothing only if the positions rise strictly, so
        // letters from one ligature do not lie on top of each other.
        Assert.Equal(Added.Select(glyph => glyph.x).Order().Distinct(), Added.Select(glyph => glyph.x));
    }

    [Fact]
    public void A_glitch_hits_a_share_of_the_glyphs_and_the_same_ones_in_the_same_step()
    {
        var glitch = Show($"<m>{new string('n', 200)}</m>", new GlitchModifier { Clock = PlaybackClock.Manual, Intensity = 0 }, width: 9000);
        var quads = 0;
        text.MeshGenerator!.onRebuildEnd.Subscribe(() => quads = text.MeshGenerator.vertexCount / 4);
        (int Quads, float Place) At(float intensity, float phase)
        {
            (glitch.Intensity, glitch.Phase) = (intensity, phase);
            host.Step();
            return (quads, faces.Values.Sum(face => face[0].Y));
        }

        var first = At(1, 0);
        // Each glyph that is hit adds three quads, so this is the number of hits: 50 to 90 out of
        // 200. The sum of places in At tells which glyphs were hit and where they went, beyond the
        // mere count.
        Assert.InRange((first.Quads - 200) / 3, 50, 90);
        Assert.Equal(first, At(1, 0.08f));
        Assert.NotEqual(first, At(1, 0.09f));
        Assert.Equal(200, At(0, 0).Quads);
    }

    [Fact]
    public void A_marquee_loops_or_turns_without_new_meshes_and_leaves_with_its_range()
    {
        var marquee = Show("<m>The ferry leaves at noon</m>", new MarqueeModifier { Clock = PlaybackClock.Manual }, width: 200);
        var width = text.ResultSize.X;
        float At(float time)
        {
            marquee.Phase = time;
            host.Step();
            return text.ScrollDisplacement.X;
        }
        bool Near(float a, float b) => Math.Abs(a - b) < 0.01f;

        meshes = 0;
        // The text waits 1 s, then moves 80 a second, so at 2 s it is at -80. One round is its
        // width plus a gap of 80; after it comes another wait, and half a second later the text is
        // at -40.
        Assert.Equal([0, -80, -40], [At(0.9f), At(2), At(2.5f + (width + 80) / 80)], Near);
        Assert.Equal((0, width + 80, true), (meshes, text.PresentedRepeat.Period, text.PresentedRepeat.IsActive));
        marquee.Mode = MarqueeMode.PingPong;
        var run = (width - 200) / 80;
        // At the far end it waits again, so 0.5 s after arriving it is still at 200 - width. A
        // wait of 1 s and a second of travel back bring it to 280 - width.
        Assert.Equal([-80, 200 - width, 280 - width], [At(2), At(1.5f + run), At(3 + run)], Near);
        Assert.False(text.PresentedRepeat.IsActive);
        text.Text = "The ferry leaves at noon";
        Assert.Equal(0, At(2));
    }

    GlyphoraDriver Drive(string markup, params (float Start, float From, float To)[] clips)
    {
        // The modifier's own alpha is 1, so a range that the driver does not touch reads as 100.
        var alpha = Show(markup, new AlphaModifier { Alpha = 1 });
        var driver = new GlyphoraDriver { Clock = PlaybackClock.Manual };
        foreach (var (start, from, to) in clips)
        {
            var values = AlphaModifier.Param.Alpha.Values;
            driver.Clips.Add(new() { TargetNode = alpha.NodeId, ParameterId = "alpha", Start = start, MemberDuration = 1, From = values.Write(from), To = values.Write(to) });
        }
        text.Node.Add(driver);
        return driver;
    }

    int[] Opacities()
    {
        host.Step();
        var values = text.Buffers!.GetAttributeData<PooledArrayAttribute<byte>>("alpha")!;
        // The stored byte is 0 for opaque and 255 for fully transparent. A stored 204 gives (255 -
        // 204) / 2.55 = 20 percent.
        return [.. Enumerable.Range(0, text.CodepointCount).Select(i => (int)MathF.Round((255 - values[i]) / 2.55f))];
    }

    /// <summary>
    /// One cycle raises the alpha from 0 to 0.2 in a second. Incremental adds up to 3 * 0.2 = 0.6.
    /// A negative count goes on without end: at 101.25 s the odd cycle runs backwards and has 0.75
    /// * 0.2 = 0.15 left.
    /// </summary>
    [Theory]
    [InlineData(MotionCycle.Restart, 3, 1.5f, 10, true)]
    [InlineData(MotionCycle.Incremental, 3, 9, 60, false)]
    [InlineData(MotionCycle.Yoyo, 2, 9, 0, false)]
    [InlineData(MotionCycle.PingPong, 3, 9, 20, false)]
    [InlineData(MotionCycle.PingPong, -5, 101.25f, 15, true)]
    public void A_driver_repeats_its_timeline(MotionCycle mode, int cycles, float seconds, int opacity, bool goesOn)
    {
        var driver = Drive("<m>a</m>", (0, 0, 0.2f));
        (driver.CycleMode, driver.Cycles) = (mode, cycles);
        driver.Advance(seconds);
        Assert.Equal((opacity, goesOn), (Opacities()[0], driver.IsPlaying));
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 0.4f)]
    public void The_last_range_arrives_with_the_end_of_the_timeline(int cycles, float stagger)
    {
        var driver = Drive("<m>a</m><m>b</m><m>c</m>", (0.1f, 0, 0.5f));
        (driver.Clips[0]!.MemberDuration, driver.Clips[0]!.Stagger, driver.Cycles) = (0, stagger, cycles);
        driver.Advance(99);
        Assert.Equal([50, 50, 50], Opacities());
    }

    [Fact]
    public void Clips_take_turns_and_ranges_follow_each_other_also_in_a_new_text()
    {
        var driver = Drive("<m>a</m><m>b</m>", (0, 0, 0.8f), (2, 0.4f, 0));
        // The second range starts 0.5 s after the first. At 0.75 they are at 0.75 * 0.8 = 0.6 and
        // 0.25 * 0.8 = 0.2. The whole timeline lasts 2 + 1 = 3 s, so the Progress below means 2.5
        // s, half way through the second clip.
        driver.Clips[0]!.Stagger = 0.5f;
        driver.Playhead = 0.75f;
        Assert.Equal([60, 20], Opacities());
        driver.Progress = 2.5f / 3;
        Assert.Equal([20, 20], Opacities());

        text.Enabled = false;
        text.Enabled = true;
        Assert.Equal([20, 20], Opacities());
        text.Text = "";
        host.Step();
        text.Text = "<m>c</m>d";
        host.Step();
        Assert.Equal([20, 100], Opacities());
        // A disabled driver gives the ranges back to the modifier's own alpha, and Play then finds
        // nothing to drive and says so.
        driver.Enabled = false;
        Assert.Equal([100, 100], Opacities());
        driver.Play();
        Assert.StartsWith("[GlyphoraDriver] No clip is bound", Assert.Single(host.Messages).Message);
    }

    /// <summary>
    /// The timeline grows with its ranges: 1.5 s for two, 2 s for three. New ranges must appear at
    /// the end value and not resume the run, even if the text was empty in between.
    /// </summary>
    [Theory]
    [InlineData("<m>a</m><m>b</m>", "<m>a</m><m>b</m><m>c</m>")]
    [InlineData("<m>a</m><m>b</m><m>c</m>", "")]
    public void Ranges_that_come_once_a_run_has_ended_are_at_its_end_too(string before, string meanwhile)
    {
        var driver = Drive(before, (0, 0, 1));
        (driver.Clock, driver.Clips[0]!.Stagger) = (PlaybackClock.Scaled, 0.5f);
        host.Step(100);
        text.Text = meanwhile;
        host.Step();
        text.Text = "<m>a</m><m>b</m><m>c</m>";
        Assert.Equal([100, 100, 100], Opacities());
        driver.Play();
        // Opacities takes a step, so the first range may have begun already; dividing by 10
        // accepts anything below 10 percent.
        Assert.Equal([0, 0, 0], Opacities().Select(static value => value / 10));
    }

    [Fact]
    public void A_run_that_has_ended_stays_there_if_moved_on_and_begins_anew_in_a_longer_text()
    {
        var driver = Drive("<m>a</m>", (0, 0, 1));
        driver.Clips[0]!.Stagger = 0.5f;
        driver.Advance(1);
        driver.Advance(1);
        // A second range lengthens the timeline to 1.5 s. A playhead left at 1 would show it at 50
        // percent, so the driver has to remember that its run was over.
        text.Text = "<m>a</m><m>b</m>";
        Assert.Equal([100, 100], Opacities());
        driver.Enabled = false;
        text.Text = "<m>a</m><m>b</m><m>c</m>";
        host.Step();
        driver.Enabled = true;
        Assert.Equal([0, 0, 0], Opacities());
    }

    [Fact]
    public void The_bridge_finds_fields_that_were_written_past_their_properties()
    {
        var alpha = Show("<m>a</m>", new AlphaModifier { Alpha = 1 });
        var bridge = new GlyphoraAnimationBridge();
        bridge.Handlers.Add(new ModifierFieldsAnimationHandler());
        bridge.Handlers.Add(new GlyphoraWorldFieldsAnimationHandler());
        text.Node.Add(bridge);
        const BindingFlags Field = BindingFlags.Instance | BindingFlags.NonPublic;
        // Writing the private field skips the property setter, and so the notice of a change that
        // it gives. The text therefore still shows 100 until OnAnimationApplied makes the handlers
        // compare. Private fields are found only on the type that declares them, hence
        // GlyphoraBase.
        typeof(AlphaModifier).GetField("alpha", Field)!.SetValue(alpha, 0.4f);
        typeof(GlyphoraBase).GetField("horizontalAlignment", Field)!.SetValue(text, HorizontalAlignment.Right);
        Assert.Equal([100], Opacities());

        typeof(GlyphoraBase).GetMethod("OnAnimationApplied", Field)!.Invoke(text, null);
        Assert.Equal([40], Opacities());
        Assert.InRange(text.ResultGlyphs[0].x, 950, 1000);

        var next = new Glyphora();
        text.DestroyNow();
        text.Node.Add(next);
        Assert.Equal(next, bridge.TextComponent);
    }

    /// <summary>
    /// After a direct write, the layout must equal the one that a full rebuild gives. The largest
    /// size matters only while the text sizes itself, so that case turns AutoSize on first.
    /// </summary>
    [Theory]
    [InlineData("fontSize", 80f)]
    [InlineData("fontSize", 0f)]
    [InlineData("autoSize", true)]
    [InlineData("maxFontSize", 20f, true)]
    public void A_size_that_was_written_past_its_property_takes_the_modifiers_along(string field, object value, bool autoSize = false)
    {
        Show("a<m=10px>b</m>c", new CharacterSpacingModifier());
        text.AutoSize = autoSize;
        var bridge = new GlyphoraAnimationBridge();
        bridge.Handlers.Add(new GlyphoraFieldsAnimationHandler());
        text.Node.Add(bridge);
        host.Step();
        const BindingFlags Field = BindingFlags.Instance | BindingFlags.NonPublic;
        typeof(GlyphoraBase).GetField(field, Field)!.SetValue(text, value);
        typeof(GlyphoraBase).GetMethod("OnAnimationApplied", Field)!.Invoke(text, null);
        host.Step();
        var written = Places();
        text.SetDirty(GlyphoraDirty.All);
        host.Step();
        Assert.Equal(Places(), written);

        float[] Places() => Array.ConvertAll(text.ResultGlyphs.ToArray(), glyph => glyph.right);
    }
}
