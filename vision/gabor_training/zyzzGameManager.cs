namespace Whale.Vision.GaborTraining;

/// <summary>Starts the training after the acuity test. The lower the child's acuity, the larger the Gabor patches.</summary>
public sealed class zyzzGameManager : Component
{
    const float MIN_GABOR_DIAMETER_MM = 10;
    const float MAX_GABOR_DIAMETER_MM = 49;

    /// <summary>
    /// Visual acuity from which the Gabor patches have their smallest size. It isn't a limit that the child has to reach.
    /// </summary>
    const float VISION_THRESHOLD = 1;

    /// <summary>Visual acuity up to which the Gabor patches have their largest size.</summary>
    const float LowestVision = 0.1f;

    public void StartTraining(zyzzTrainingLevel.Difficulty difficulty)
    {
        var vision = World.Find<zyzzVisionTest>()?.testedVisionValue ?? VISION_THRESHOLD; // The scene always has a test.
        World.Find<zyzzTrainingLevel>()?.Initialize(difficulty, CalculateGaborDiameter(vision));
    }

    /// <summary>Returns the diameter of the Gabor patches for a given visual acuity, in millimetres.</summary>
    public static float CalculateGaborDiameter(float visionValue)
    {
        var fraction = Math.Clamp((visionValue - LowestVision) / (VISION_THRESHOLD - LowestVision), 0, 1);
        return float.Lerp(MAX_GABOR_DIAMETER_MM, MIN_GABOR_DIAMETER_MM, fraction);
    }
}
