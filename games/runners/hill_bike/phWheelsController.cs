namespace Whale.Runners.HillBike;

/// <summary>Drives the wheels of the bike, controlled by the two buttons.</summary>
public sealed class phWheelsController : Component
{
    const float PHYSICS_UPDATE_INTERVAL = 0.025f;

    /// <summary>
    /// The motor reaches full power after the pedal has been held for this many seconds. Short taps aren't enough to drive off.
    /// </summary>
    const float Clutch = 1;

    /// <summary>The motor of the front wheel runs at this fraction of the back wheel's speed.</summary>
    const float forwardWheelMultiplier = 0.92f;

    const float acceleration = 8;
    const float decelerationRate = 60;

    public required WheelJoint backWheel, forwardWheel;
    public required Button forwardButton, backwardButton;

    /// <summary>Degrees per second.</summary>
    public float maxMotorSpeed = 2400;

    /// <summary>Maximum torque of the motor while a pedal is pressed.</summary>
    public float maxTorque = 16000;

    /// <summary>Torque that stops the wheels while no button is held.</summary>
    public float brakingForce = 100000;

    float physicsUpdateTimer, heldSeconds;

    /// <summary>Speed of the motor in degrees per second. Negative values drive to the right.</summary>
    public float currentMotorSpeed { get; private set; }

    /// <summary>Switches the motors off, so that the bike rolls on by itself.</summary>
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

    /// <summary>Current speed of the motor as a fraction of its maximum.</summary>
    public float SpeedFraction => MathF.Abs(currentMotorSpeed) / maxMotorSpeed;

    /// <summary>Rotation speed of the back wheel, in degrees per second.</summary>
    float Spin => Math.Clamp(backWheel.Node.Get<Body2D>()!.AngularVelocity, -maxMotorSpeed, 0);

    /// <summary>Speeds the motor up, starting from the speed of the motor or of the back wheel, whichever is higher.</summary>
    void Accelerate()
    {
        currentMotorSpeed = MathF.Min(currentMotorSpeed, Spin);
        Turn(-maxMotorSpeed, acceleration * (SpeedFraction < 0.3f ? 1.4f : SpeedFraction > 0.7f ? 0.7f : 1), Strength);
    }

    /// <summary>Slows the motor down, starting from the speed of the motor or of the back wheel, whichever is lower.</summary>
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
