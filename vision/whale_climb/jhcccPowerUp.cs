namespace Whale.Vision.WhaleClimb;

/// <summary>A power-up that makes the whale larger or smaller.</summary>
public sealed class jhcccPowerUp : SinkingObject
{
    public required PowerUpType powerUpType;

    public void ApplyEffect(jhcccWhale whale)
    {
        var isBig = powerUpType == PowerUpType.Big;
        Log.Info(isBig ? "获得变大技能!" : "获得变小技能!");
        whale.ApplyPowerUp(isBig ? 2 : 0.5f);
        Sound.Play(Sounds.LevelUp);
        Node.Destroy();
    }
}
