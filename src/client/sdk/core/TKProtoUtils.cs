using Google.Protobuf;

namespace Snoutkin.Client;

public static class TKProtoUtils
{
    /// <summary>The message as it goes over the wire, in an array of just its size.</summary>
    public static byte[] EncodeMessage<T>(T pbInstance) where T : IMessage => pbInstance.ToByteArray();
}
