using Zarnock.Engine.Tasks;

namespace Zarnock.LocalServices;

static class Answers
{
    /// <summary>No outside service answers in the frame of the question, so none of these does.</summary>
    public static void Later(Action answer)
    {
        Run().Forget();

        async Task Run()
        {
            await Wait.NextFrame();
            answer();
        }
    }
}
