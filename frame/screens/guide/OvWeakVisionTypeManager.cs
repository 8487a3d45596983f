namespace Whale.Frame;

public enum WeakVisionType { None, Hyperopia }

/// <summary>The kind of weak vision that the training is set up for. There is one, so it counts as chosen from the first start.</summary>
public sealed class OvWeakVisionTypeManager : Singleton<OvWeakVisionTypeManager>
{
    protected override void OnAwake()
    {
        Node.KeepForever();
        SetVisionType(WeakVisionType.Hyperopia);
    }

    public void SetVisionType(WeakVisionType type)
    {
        World.AppSettings.Set("OvWeakVisionType", (int)type);
        World.AppSettings.Set("OvFirstSelectVisionType", 1);
        World.AppSettings.Save();
    }
}
