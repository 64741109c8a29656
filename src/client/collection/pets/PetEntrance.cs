namespace Snoutkin.Client;

/// <summary>The pet that sits beside the wheel.</summary>
public sealed class PetEntrance : Component
{
    protected override void Awake() => Get<Button>()!.OnClick += static () => CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Pet, JumpFormType.MainEntrance, null));
}
