namespace Whale.Runners.SpeedTunnel;

/// <summary>Shakes a thing, such as the camera, in one of some ways.</summary>
public sealed class vx_Shaker : Single<vx_Shaker>
{
    public Node? ShakeObject;
    public Info[] ShakesPresents = [];

    Routine? shake;

    /// <param name="ShakeIntensity">Units by which it trembles at first.</param>
    /// <param name="ShakeDecay">What is lost of these in each frame.</param>
    /// <param name="ShakeAmount">How much it turns with that.</param>
    public sealed record Info(float ShakeIntensity, float ShakeDecay, float ShakeAmount = 0, float Delay = 0);

    public void Do(int index)
    {
        if (!ShakeObject) return;
        shake?.Stop();
        shake = Run(Shake(ShakeObject, ShakesPresents[index]));
    }

    IEnumerator<Wait> Shake(Node thing, Info info)
    {
        yield return Wait.Seconds(info.Delay);
        for (var intensity = info.ShakeIntensity; intensity > 0; intensity -= info.ShakeDecay)
        {
            thing.LocalPosition = Random.InSphere() * intensity;
            var turn = Random.InSphere() * (intensity * info.ShakeAmount);
            thing.LocalRotation = Quaternion.Normalize(new Quaternion(turn, 1));
            yield return Wait.NextFrame;
        }
        (thing.LocalPosition, thing.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
    }
}
