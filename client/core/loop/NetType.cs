/*
 * Names transfer protocols from 1, so an unset value is neither.
 */
namespace Veltra.Framework;

public enum NetType { FTP = 1, HTTP = 2 }
