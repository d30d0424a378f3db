using Zarnock.Engine.Loop;

namespace Zarnock.Game.Tests.App;

static class HostExtensions
{
    /// <summary>Lets the game run, ten frames a second, until something is over.</summary>
    public static void Finish(this GameHost host, Task task)
    {
        for (var frame = 0; !task.IsCompleted; frame++)
        {
            Assert.True(frame < 1000, "It never ends.");
            host.Step(0.1);
        }
        task.GetAwaiter().GetResult();
    }

    public static T Get<T>(this GameHost host, Task<T> task)
    {
        host.Finish(task);
        return task.Result;
    }
}
