/*
 * Steps two particle systems, one on the node below the other, and compares their counts with what
 * their settings promise. Calls on the upper one are expected to reach the lower one too. A
 * separate test evaluates colour gradients, blended and fixed.
 */
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Tests.Motion;

public sealed class ParticleTests
{
    [Fact]
    public void An_effect_emits_lives_and_dies_with_those_below_it()
    {
        using var host = new GameHost();
        var burst = new ParticleSystem(new() { Bursts = [new(0, 5), new(0.5f, 3)], Life = 1, Duration = 1 }, playsByItself: false);
        var stream = new ParticleSystem(new() { Rate = 10, Life = 0.5f, IsLooping = true, Duration = 0.3f }, playsByItself: false);
        new Scene("Test").Add(new Node { burst, new Node { stream } });
        Assert.False(burst.IsAlive());

        // Starts stream as well. After 0.25 s the burst at 0 has given 5, and a rate of 10 gives
        // 2.5, of which 2 whole particles are there.
        burst.Play();
        host.Step(0.25);
        Assert.Equal((5, 2), (burst.Count, stream.Count));
        host.Step(0.25);
        host.Step(0.25);
        // At 0.75 s the burst of 3 at 0.5 has joined the first 5, and none has lived its full
        // second.
        Assert.Equal(8, burst.Count);

        stream.EmissionEnabled = false;
        // At 1.25 s the first 5 are gone and the 3 live until 1.5. Stream has outlived its
        // particles but goes on playing, which keeps burst alive through its child at 1.75 s.
        host.Step(0.5);
        Assert.Equal((3, 0, true), (burst.Count, stream.Count, stream.IsPlaying));
        host.Step(0.5);
        Assert.Equal((false, true), (burst.IsAlive(withChildren: false), burst.IsAlive()));

        burst.Stop();
        Assert.False(burst.IsAlive());
        // Emit works on a stopped system, and its particles count for the parent until Clear
        // removes them.
        stream.Emit(4);
        Assert.True(burst.IsAlive());
        burst.Clear();
        Assert.False(burst.IsAlive());
    }

    [Fact]
    public void Colours_run_along_gradients()
    {
        // The second list holds alpha and time: 1 until 0.5, then down to 0 at 1, so 0.75 gives
        // half.
        var gradient = new Gradient([new(Color.Black, 0), new(Color.White, 1)], [new(1, 0.5f), new(0, 1)]);
        Assert.Equal(new Color(0.25f, 0.25f, 0.25f, 1), gradient.Evaluate(0.25f));
        Assert.Equal(new Color(0.75f, 0.75f, 0.75f, 0.5f), gradient.Evaluate(0.75f));
        // In Fixed mode a key's colour holds up to and including its own time.
        var steps = new Gradient([new(Color.Black, 0.5f), new(Color.White, 1)], mode: GradientMode.Fixed);
        Assert.Equal((Color.Black, Color.White), (steps.Evaluate(0.5f), steps.Evaluate(0.51f)));
    }
}
