using Whale.Engine.Storage;

namespace Whale.Kit;

/// <summary>The eye that the child covers to train the weak one.</summary>
public static class GoodEye
{
    /// <summary>
    /// Returns the side of the good eye in pictures of a face: -1 for left, 1 for right. Children see such a picture as if it were a mirror.
    /// Returns 0 if no eye has been chosen in any game yet.
    /// </summary>
    public static int SideFor(Settings settings) => (Eye)settings.GetInt(EyeChoice.Setting) switch
    {
        Eye.Left => 1,
        Eye.Right => -1,
        _ => 0,
    };
}
