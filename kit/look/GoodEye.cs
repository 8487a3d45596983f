using Whale.Engine.Storage;

namespace Whale.Kit;

/// <summary>The eye that the child covers to train the weak one.</summary>
public static class GoodEye
{
    /// <summary>
    /// Returns the side of the good eye in pictures of a face: -1 for left, 1 for right. Children see such a picture as if it were a mirror.
    /// Before an eye has been chosen in any game, it is the left side.
    /// </summary>
    public static int SideFor(Settings settings)
    {
        var trainedEye = (Eye)settings.GetInt(EyeChoice.Setting);
        return trainedEye == Eye.Left ? 1 : -1;
    }
}
