namespace Whale.Runners.HillBike;

/// <summary>Turns the bike's wheels as the two buttons say.</summary>
public sealed class phWheelsController : Component
{
    const float PHYSICS_UPDATE_INTERVAL = 0.025f;

    /// <summary>Seconds for which the pedal is held until the motor pulls with all its strength. Who only taps it, or brakes meanwhile, doesn't get away.</summary>
    const float Clutch = 1;

    /// <summary>How fast the forward wheel turns, beside the back one.</summary>
    const float forwardWheelMultiplier = 0.92f;

    const float acceleration = 8;
    const float decelerationRate = 60;

    public required WheelJoint backWheel, forwardWheel;
    public required Button forwardButton, backwardButton;

    /// <summary>Degrees a second.</summary>
    public float maxMotorSpeed = 2400;

    /// <summary>How strong the motor is at most while it drives, and while nobody holds a button.</summary>
    public float maxTorque = 16000;

    public float brakingForce = 100000;

    float physicsUpdateTimer, heldSeconds;

    /// <summary>Of the back wheel. What is negative drives to the right.</summary>
    public float currentMotorSpeed { get; private set; }

    /// <summary>A bike that nobody drives rolls on by itself.</summary>
    protected override void OnDisable() => (currentMotorSpeed, backWheel.IsMotorOn, forwardWheel.IsMotorOn) = (0, false, false);

    protected override void OnFixedUpdate()
    {
        physicsUpdateTimer += Time.FixedStep;
        heldSeconds = forwardButton.IsPressed && !backwardButton.IsPressed ? heldSeconds + Time.FixedStep : 0;
        if (physicsUpdateTimer < PHYSICS_UPDATE_INTERVAL) return;
        physicsUpdateTimer = 0;
        if (backwardButton.IsPressed) EaseOff();
        else if (forwardButton.IsPressed) Accelerate();
        else Brake();
    }

    /// <summary>How near the motor is to its greatest speed, from 0 to 1.</summary>
    public float SpeedFraction => MathF.Abs(currentMotorSpeed) / maxMotorSpeed;

    /// <summary>Of the back wheel, as it rolls.</summary>
    float Spin => Math.Clamp(backWheel.Node.Get<Body2D>()!.AngularVelocity, -maxMotorSpeed, 0);

    /// <summary>From the speed at which the wheel rolls already, or the motor would hold it back at first.</summary>
    void Accelerate()
    {
        currentMotorSpeed = MathF.Min(currentMotorSpeed, Spin);
        Turn(-maxMotorSpeed, acceleration * (SpeedFraction < 0.3f ? 1.4f : SpeedFraction > 0.7f ? 0.7f : 1), Strength);
    }

    /// <summary>From the speed at which the wheel rolls, or the motor would drive it on at first.</summary>
    void EaseOff()
    {
        currentMotorSpeed = MathF.Max(currentMotorSpeed, Spin);
        Turn(0, decelerationRate);
    }

    float Strength => MathF.Pow(MathF.Min(heldSeconds / Clutch, 1), 4);

    void Turn(float speed, float rate, float strength = 1)
    {
        currentMotorSpeed = float.Lerp(currentMotorSpeed, speed, Math.Clamp(rate * Time.FixedStep, 0, 1));
        Drive(maxTorque * strength * (1 - 0.15f * SpeedFraction));
    }

    void Brake()
    {
        currentMotorSpeed = 0;
        Drive(brakingForce);
    }

    void Drive(float torque)
    {
        (backWheel.MotorSpeed, forwardWheel.MotorSpeed) = (currentMotorSpeed, currentMotorSpeed * forwardWheelMultiplier);
        backWheel.MotorTorque = forwardWheel.MotorTorque = torque;
        backWheel.IsMotorOn = forwardWheel.IsMotorOn = true;
    }
}
