namespace Whale.Frame;

public enum WeakVisionType { None, Hyperopia }

/// <summary>The type of amblyopia for which the training is set up. There is only one, so it is chosen at the first start.</summary>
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
